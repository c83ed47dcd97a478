/*
 * Lays out a title, a scrolling row of ship cards and a row for buttons, and leaves the rest to
 * the subclass. ShowShips fills the cards in the order of ShipIds, and MarkShip and CardOf rely on
 * that shared order to get from an id to its card.
 */
using Zeph.Cards;
using Zeph.Shell;
using Zeph.Shell.Header;

namespace Zeph.Hangar.Widgets;

/// <summary>Fleet or shipyard: a row of ships, with the name of the chosen one and the buttons for her.</summary>
public abstract class ShipRowPanel : HangarPanel
{
    public const float ButtonsBottom = AboveShips + 16;

    [Dependency] protected readonly HeaderPanel Header = null!;

    readonly List<ItemCardView> _Cards = [];
    RectTransform _ShipButtonsRoot = null!;

    public ShipTitle Title { get; private set; } = null!;

    /// <summary>The ids of the ships on the cards.</summary>
    public List<string> ShipIds { get; private set; } = [];

    protected ScrollView ShipsScroll { get; private set; } = null!;

    /// <summary>
    /// Needs the row made in Build. The list is kept, not copied, so changing it afterwards would
    /// break the match between ids and cards.
    /// </summary>
    public void ShowShips(List<string> ids, Action<ItemCardView, string> fill)
    {
        ShipIds = ids;
        _Cards.ShowEach(
            ids, () => OwnCard(_ShipButtonsRoot, ItemCardViewService.DefaultMediumHeight, ItemCardType.ItemViewMedium_Long), fill);
    }

    public void MarkShip(string id)
    {
        // Zip stops at the shorter list, so spare cards beyond the ids are left alone.
        foreach (var (card, shipId) in _Cards.Zip(ShipIds))
            card.Select(shipId == id);
    }

    /// <summary>Null before the screen has been opened.</summary>
    public ItemCardView? CardOf(string? id) => _Cards.ElementAtOrDefault(ShipIds.IndexOf(id ?? ""));

    /// <param name="atOnce">See <see cref="Scrolling.RevealSoon"/>.</param>
    public void ScrollTo(string? id, bool atOnce)
    {
        if (IsShown && CardOf(id) is { } card)
            ShipsScroll.RevealSoon(card, atOnce);
    }

    /// <summary>
    /// The shared parts are made first, so the subclass can already use Title and ShipsScroll in
    /// its own Build.
    /// </summary>
    protected sealed override void Build(RectTransform body)
    {
        ShadeFoot(body, AboveShips + ShadeAbove);
        Title = new ShipTitle(body, TextStyle.Showpiece).At(Anchor.TopLeft, Margin, Top);
        ShipsScroll = CardRow(body.Box("ships").Along(Anchor.Bottom, ShipRowHeight, Foot, Margin));
        _ShipButtonsRoot = ShipsScroll.Content.Row(Gap);
        Build(body, body.Row(Gap).At(Anchor.BottomRight, Margin, ButtonsBottom).Sized(NarrowPane, ButtonHeight));
    }

    protected abstract void Build(RectTransform body, RectTransform buttons);
}
