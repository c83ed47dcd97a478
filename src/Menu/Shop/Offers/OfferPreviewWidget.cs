/*
 * Shows one offer as a clickable tile, or hides itself when given none. The constructor builds the
 * empty tile once, and Setup fills it each time the owner passes an offer. A click opens the
 * offer's window through OffersService.
 */
using TamberLib.Trade.Offers;
using Zeph.Cards;
using Zeph.Events;
using Zeph.Pass;
using Zeph.Shell.Port;

namespace Zeph.Shop;

/// <summary>The featured offer on the home screen.</summary>
public sealed class OfferPreviewWidget : ScreenWidget
{
    const float Height = 170, PriceRoom = 92;

    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly OffersService _OffersService = null!;

    readonly PortTile _Tile;
    readonly ItemPicture _Picture;
    readonly OfferTerms _Terms;
    readonly Text _Price;
    Offer? _Offer;

    public OfferPreviewWidget(IElement place)
    {
        place.Column().Named("offer").Add(this);
        // The constructor itself uses _Icons a few lines below, so the dependencies must be
        // connected by now.
        Connect();
        // The id is read at the click, not here, so the tile opens whichever offer was set last.
        // It is hidden while there is none.
        _Tile = new PortTile(this, Palette.Paid, () => _OffersService.ShowOfferWindow(OfferId!, OfferSourceType.menu_widget), Height);
        _Tile.WithHint("Offer/Open");
        _Tile.Art.AnchorMin = new Vector2(0.15f, 0);
        _Picture = _Icons.Picture(_Tile.Art).Stretch(new Insets(0, 34, 8, 38));
        _Tile.Lines.Stretch(new Insets(0, 0, PriceRoom, 0)).Spacer();
        _Tile.Title.Fitted();
        var foot = _Tile.Row().Along(Anchor.Bottom, 30, 12, 14);
        _Terms = new OfferTerms(foot, 16);
        _Price = Ribbon.Plate(_Tile, Palette.PaidHi, 30).BlendedTo(Palette.Paid).At(Anchor.TopRight, 12, 12)
            .Label("", TextStyle.Figure(16), Palette.OnPaid);
        // Repeats Setup with the last offer, so that its texts are written again in the new
        // language. It stands last because Setup touches the parts built above.
        FollowLanguage(() => Setup(_Offer));
    }

    /// <summary>Null while no offer is shown.</summary>
    public string? OfferId => _Offer?.Id;

    public Button Button => _Tile.Button;

    public void Setup(Offer? offer)
    {
        _Offer = offer;
        this.Shown(offer is not null);
        if (offer is null)
            return;

        _Tile.Tint = _ItemCardViewService.TintOf(offer.Pack.MainItem.ItemId);
        _Tile.Title.Says(offer.Def.TitleLocalizationKey);
        _Tile.Subtitle.Shown(offer.Type == OfferType.BattlePass).Value = _Pass.CurrentSeasonName;
        _Picture.Show(Heaps.LargestOf(offer.Pack.MainItem.ItemId), offer.Goods.Select(line => line.ItemId));
        _Terms.Show(offer);
        _Price.Value = offer.Price.PriceText;
    }
}
