using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Shop;

/// <summary>The button that buys: gold for real money, else plain or primary. A price that is too high is red.</summary>
public sealed class PriceButton : Widget
{
    const float MinWidth = 160;

    readonly Button _ForMoney, _ForGoods;
    readonly PriceWidget _Price;

    /// <param name="primary">It is the next step of its screen, and says "Buy" before a price in the game's money.</param>
    public PriceButton(IElement parent, Action clicked, float height = 46, bool primary = false)
    {
        parent.Column().Named("buy").Add(this);
        float size = height >= 56 ? 20 : 18;
        this.Add(new LayoutElement { MinWidth = MinWidth });
        _ForMoney = this.Button("", clicked, ButtonKind.Paid, height: height).Shown(false);
        _ForMoney.Caption!.Style = TextStyle.Figure(size);
        _ForGoods = this.Button("", clicked, primary ? ButtonKind.Primary : ButtonKind.Secondary, height: height);
        _Price = primary ? PriceWidget.BuildInWell(_ForGoods, size, height - 20) : new PriceWidget(_ForGoods, size);
    }

    /// <summary>The visible one of the two buttons.</summary>
    public Button Button => _ForMoney.Object.Active ? _ForMoney : _ForGoods;

    public void Setup(IAPPriceDescriptor price, bool affordable = true)
    {
        bool costsMoney = price is { IsReal: true, Free: false };
        _ForMoney.Shown(costsMoney).Named(price.PriceText).Caption!.Value = price.PriceText;
        _ForGoods.Shown(!costsMoney).Says(price.Free ? "Shop/Free" : BuyText).Caption!.Shown(price.Free || _Price.Well is not null);
        _Price.Well?.Shown(!price.Free);
        _Price.Shown(!price.Free).Setup(price);
        _Price.Ink = affordable ? Palette.TextHi : Palette.BadText;
    }
}

/// <summary>Adds prices to the interface kit.</summary>
public static class Prices
{
    public static PriceWidget PriceLabel(this IElement parent, float size = 20) => new PriceWidget(parent, size);

    /// <inheritdoc cref="Shop.PriceButton.PriceButton(IElement, Action, float, bool)"/>
    public static PriceButton PriceButton(this IElement parent, Action clicked, float height = 46, bool primary = false) =>
        new Shop.PriceButton(parent, clicked, height, primary);
}
