using Quill.Localization;
using Quill.Shop;
using Quill.Toolbox;
using TamberLib.Trade.Shop;

namespace Zeph.Shop;

/// <summary>A price, ready to be shown.</summary>
/// <param name="PriceItemId">The currency, which is <see cref="RealMoney"/> for all that the store sells.</param>
public sealed record IAPPriceDescriptor(string PriceItemId, decimal Price, string RealCurrencyCode = "")
{
    public const string RealMoney = "currency_real";

    /// <summary>The price of what is given away.</summary>
    public static readonly IAPPriceDescriptor Nothing = OfRealMoney(0, "");

    /// <summary>The amount. For real money it includes the currency symbol, on the side where the language has it.</summary>
    public string PriceText => IsReal
        ? LocalizationService.Current.Format("Units/Money", ((float)Price).ToSpacedString(decimals: Price % 1 == 0 ? 0 : 2), RealCurrencyCode)
        : ((int)Price).ToSpacedString();

    public bool Free => Price == 0;

    public bool IsReal => PriceItemId == RealMoney;

    /// <summary>The rounded price, for analytics.</summary>
    public int WholePrice => (int)Math.Round(Price, MidpointRounding.ToEven);

    public static IAPPriceDescriptor Of(string currencyId, int count) => new(currencyId, count);

    public static IAPPriceDescriptor OfRealMoney(decimal price, string code) => new(RealMoney, price, code);
}

/// <summary>A pack with its price.</summary>
public readonly record struct IAPPurchaseDescriptor(PreparedShopDef Def, IAPPriceDescriptor PriceDescriptor)
{
    public string Id => Def.ShopDef.Id;

    /// <summary>What the pack is bought for; all else in it is a bonus.</summary>
    public ShopItemPackDef MainItem => Def.PackDefs[0];

    /// <summary>Whether the pack is taken without a question.</summary>
    public bool IsGift => PriceDescriptor.Free && Def.ShopDef.IAPId.Length == 0;
}

/// <summary>What packs cost, in the game's money or in the store's.</summary>
public sealed class IAPShopDataService
{
    /// <summary>Shown while the store is not ready: too much to be taken for a bargain.</summary>
    public const decimal DefaultPrice = 100_000;

    /// <summary>The decimals of a price.</summary>
    const int Cents = 2;

    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly IAPService _IAPService = null!;

    public IAPPurchaseDescriptor GetDescriptor(PreparedShopDef pack) => new(pack, PriceOf(pack.ShopDef));

    /// <summary>The price before a discount, to be shown struck through.</summary>
    /// <param name="saleMultiplier">The discount as a share, such as 0.3.</param>
    public static IAPPriceDescriptor GenerateFakePrice(IAPPriceDescriptor current, decimal saleMultiplier)
    {
        decimal paidShare = 1 - saleMultiplier;
        decimal price = Math.Round(paidShare > 0 ? current.Price / paidShare : current.Price, Cents);
        return current.IsReal
            ? IAPPriceDescriptor.OfRealMoney(price, current.RealCurrencyCode)
            : IAPPriceDescriptor.Of(current.PriceItemId, (int)price);
    }

    IAPPriceDescriptor PriceOf(ShopItemDef item)
    {
        if (item.PriceItemId.Length > 0)
            return IAPPriceDescriptor.Of(item.PriceItemId, item.PriceItemCount);

        string product = _IAPMapService.GetPackIAPId(item.Id);
        if (product.Length == 0)
            return IAPPriceDescriptor.Nothing;

        return _IAPService.Initialized ? PriceOf(product) : IAPPriceDescriptor.OfRealMoney(DefaultPrice, IAPService.DefaultCurrency);
    }

    /// <summary>The store's price of one of its products.</summary>
    public IAPPriceDescriptor PriceOf(string product)
    {
        string sign = _IAPService.GetProductCurrencyCode(product);
        string code = sign.Length > 0 ? sign : _IAPService.GetProductISOCurrencyCode(product);
        return IAPPriceDescriptor.OfRealMoney(_IAPService.GetPrice(product), code);
    }
}
