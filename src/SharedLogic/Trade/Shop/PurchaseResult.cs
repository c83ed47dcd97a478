/*
 * IAPShopModule turns every result of a delivery except Success into Error.
 */
namespace TamberLib.Trade.Shop;

public enum PurchaseResult { Success, NotEnoughCurrency, Error }
