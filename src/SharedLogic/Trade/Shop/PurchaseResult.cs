namespace TamberLib.Trade.Shop;

/// <summary>How a purchase has ended.</summary>
public enum PurchaseResult { Success, NotEnoughCurrency, Error }
