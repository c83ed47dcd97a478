namespace Zeph.Shop;

/// <summary>A price: an amount with the icon of its currency, or the store's own words.</summary>
public sealed class PriceWidget : Widget
{
    const float IconPerLetter = 1.25f;

    readonly Icon _Icon;
    readonly Text _Amount;
    readonly Shape _Stroke;

    public PriceWidget(IElement parent, float size = 20)
    {
        parent.Row(6).Named("price").Add(this);
        _Icon = this.Icon("credits", size * IconPerLetter);
        _Amount = this.Label("", TextStyle.Figure(size));
        _Stroke = this.Plate(Palette.TextHi).Along(Anchor.Center, 1.5f, margin: -3).Shown(false);
    }

    /// <summary>The colour of the figures.</summary>
    public Color Ink
    {
        get => _Amount.Color;
        set => _Amount.Color = _Stroke.Color = value;
    }

    public string Text => _Amount.Value;

    /// <summary>The dark background of a price on a button.</summary>
    public Shape? Well { get; private set; }

    /// <summary>For a bright button, since the colours of the currencies are made for a dark background.</summary>
    public static PriceWidget BuildInWell(Button button, float size = 20, float height = 36)
    {
        var well = button.Plate(Palette.Ink900, Contour.Round).Sized(0, height).AsRow(padding: new Insets(14, 0));
        var price = new PriceWidget(well, size);
        price.Well = well;
        return price;
    }

    /// <summary>Shows the price as the one before a discount.</summary>
    public PriceWidget StruckThrough()
    {
        _Stroke.Shown(true);
        _Amount.Style = _Amount.Style with { Weight = FontWeight.Medium };
        Ink = Palette.TextMid;
        return this;
    }

    public void Setup(string currencyId, int count) => Setup(IAPPriceDescriptor.Of(currencyId, count));

    public void Setup(IAPPriceDescriptor price)
    {
        string? icon = price.IsReal ? null : GameIcons.OfGoods(price.PriceItemId);
        _Icon.Shown(icon is not null).IconName = icon;
        _Icon.Color = Palette.OfGood(icon ?? "") ?? Palette.TextHi;
        _Amount.Value = price.PriceText;
    }
}
