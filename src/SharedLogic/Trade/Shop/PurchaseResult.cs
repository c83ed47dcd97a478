namespace TamberLib.Trade.Shop;

/// <summary>The result of a purchase.</summary>
public enum PurchaseResult { Success, NotEnoughCurrency, Error }
