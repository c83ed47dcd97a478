using Zeph.UI.Timers;

namespace Zeph.Shop;

/// <summary>The line that says how long an offer lasts, what it saves, and what a holiday adds.</summary>
public sealed class OfferTerms : Widget
{
    Countdown _Timer = null!;
    Shape _Sale = null!;
    Text _SaleText = null!;
    ShopItemEventMarkerView _EventMarker = null!;

    public static OfferTerms Build(IElement parent, float size = 20)
    {
        var terms = parent.Row(12).Named("terms").Add(new OfferTerms());
        terms._Sale = Ribbon.Plate(terms, Palette.BadLo, height: 1.6f * size);
        terms._SaleText = terms._Sale.Label("", TextStyle.Figure(size), Color.White);
        terms._Timer = new Countdown(terms, size);
        terms._EventMarker = ShopItemEventMarkerView.Build(terms);
        return terms;
    }

    public void Show(Offer offer)
    {
        _Sale.Shown(offer.OldPrice is not null);
        _SaleText.Value = OffersService.GetSaleText(offer.Def);
        _Timer.To(offer.End);
        _EventMarker.Setup(offer.Pack.Id);
    }
}

/// <summary>The button of an offer, with the price before the discount struck through above it.</summary>
public sealed class OfferPrice : Widget
{
    PriceWidget _OldPrice = null!;
    PriceButton _Buy = null!;

    public Button Button => _Buy.Button;

    public static OfferPrice Build(IElement parent, Action clicked, float width = 190)
    {
        var price = parent.Column(6, across: Align.Center).Sized(width, 0).Named("offer price").Add(new OfferPrice());
        price._OldPrice = price.PriceLabel(20).StruckThrough();
        price._Buy = price.PriceButton(clicked, height: 64, primary: true).Sized(width, 0);
        return price;
    }

    public void Show(Offer offer)
    {
        _Buy.Setup(offer.Price);
        _OldPrice.Shown(offer.OldPrice is not null).Setup(offer.OldPrice ?? offer.Price);
    }
}
