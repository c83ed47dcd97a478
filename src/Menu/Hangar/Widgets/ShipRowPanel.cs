using Vantor.Interface;
using VantorDI;

namespace Zeph.Hangar.Widgets;

/// <summary>Fleet or shipyard: a row of ships, with the name of the chosen one and the buttons for her.</summary>
public abstract class ShipRowPanel : HangarPanel
{
    public const float ButtonsBottom = AboveShips + 16;

    [Dependency] readonly Container _Container = null!;

    public ShipTitle Title { get; private set; } = null!;
    public ScrollView ShipsScroll { get; private set; } = null!;

    /// <summary>The parent of the ships' cards.</summary>
    public RectTransform ShipButtonsRoot { get; private set; } = null!;

    protected sealed override void Build(RectTransform body)
    {
        ShadeFoot(body, AboveShips + ShadeAbove);
        Title = ShipTitle.Build(body, _Container, TextStyle.Showpiece).At(Anchor.TopLeft, Margin, Top);
        ShipsScroll = CardRow(body.Box("ships").Along(Anchor.Bottom, ShipRowHeight, Foot, Margin));
        ShipButtonsRoot = ShipsScroll.Content.Row(Gap);
        Build(body, body.Row(Gap).At(Anchor.BottomRight, Margin, ButtonsBottom).Sized(NarrowPane, ButtonHeight));
    }

    protected abstract void Build(RectTransform body, RectTransform buttons);
}
