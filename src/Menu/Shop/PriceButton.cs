using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Shop;

/// <summary>The button that buys: gold for real money, else plain or primary. A price that is too high is red.</summary>
public sealed class PriceButton : Widget
{
    const float LeastWidth = 160;

    Button _ForMoney = null!, _ForGoods = null!;
    PriceWidget _Price = null!;

    /// <summary>The one of its two buttons that is shown.</summary>
    public Button Button => _ForMoney.Object.Active ? _ForMoney : _ForGoods;

    /// <param name="primary">It is the next step of its screen, and says "Buy" before a price in the game's money.</param>
    public static PriceButton Build(IElement parent, Action clicked, float height = 46, bool primary = false)
    {
        var self = parent.Column().Named("buy").Add(new PriceButton());
        float size = height >= 56 ? 20 : 18;
        self.Add(new LayoutElement { MinWidth = LeastWidth });
        self._ForMoney = self.Button("", clicked, ButtonKind.Paid, height: height).Shown(false);
        self._ForMoney.Caption!.Style = TextStyle.Figure(size);
        self._ForGoods = self.Button("", clicked, primary ? ButtonKind.Primary : ButtonKind.Secondary, height: height);
        self._Price = primary ? PriceWidget.BuildInWell(self._ForGoods, size, height - 20) : PriceWidget.Build(self._ForGoods, size);
        return self;
    }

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
    public static PriceWidget PriceLabel(this IElement parent, float size = 20) => PriceWidget.Build(parent, size);

    /// <inheritdoc cref="Shop.PriceButton.Build"/>
    public static PriceButton PriceButton(this IElement parent, Action clicked, float height = 46, bool primary = false) =>
        Shop.PriceButton.Build(parent, clicked, height, primary);
}
