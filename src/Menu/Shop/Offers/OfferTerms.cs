using Zeph.UI.Timers;

namespace Zeph.Shop;

/// <summary>The line that says how long an offer lasts, what it saves, and what a holiday adds.</summary>
public sealed class OfferTerms : Widget
{
    readonly Countdown _Timer;
    readonly Shape _Sale;
    readonly Text _SaleText;
    readonly ShopItemEventMarkerView _EventMarker;

    public OfferTerms(IElement parent, float size = 20)
    {
        parent.Row(12).Named("terms").Add(this);
        _Sale = Ribbon.Plate(this, Palette.BadLo, height: 1.6f * size);
        _SaleText = _Sale.Label("", TextStyle.Figure(size), Color.White);
        _Timer = new Countdown(this, size);
        _EventMarker = new ShopItemEventMarkerView(this);
    }

    public void Show(Offer offer)
    {
        _Sale.Shown(offer.OldPrice is not null);
        _SaleText.Value = OffersService.GetSaleText(offer.Def);
        _Timer.CountDownTo(offer.End);
        _EventMarker.Setup(offer.Pack.Id);
    }
}

/// <summary>The button of an offer, with the price before the discount struck through above it.</summary>
public sealed class OfferPrice : Widget
{
    readonly PriceWidget _OldPrice;
    readonly PriceButton _Buy;

    public OfferPrice(IElement parent, Action clicked, float width = 190)
    {
        parent.Column(6, across: Align.Center).Sized(width, 0).Named("offer price").Add(this);
        _OldPrice = this.PriceLabel(20).StruckThrough();
        _Buy = this.PriceButton(clicked, height: 64, primary: true).Sized(width, 0);
    }

    public Button Button => _Buy.Button;

    public void Show(Offer offer)
    {
        _Buy.Setup(offer.Price);
        _OldPrice.Shown(offer.OldPrice is not null).Setup(offer.OldPrice ?? offer.Price);
    }
}
