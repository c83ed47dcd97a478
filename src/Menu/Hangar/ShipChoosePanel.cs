using Zeph.Cards;
using Zeph.Hangar.Widgets;
using Zeph.Shell;
using Zeph.Shell.Header;
using Zeph.UI.Helpers;

namespace Zeph.Hangar;

/// <summary>The player's fleet.</summary>
public sealed class ShipChooseUIState() : UIState(
    typeof(ShipChoosePanel), typeof(ShipInfoPanel), typeof(ItemInfoPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>The fleet screen's own controls.</summary>
public sealed class ShipChoosePanel : ShipRowPanel
{
    /// <summary>Empty berths fill the row up to this many tiles.</summary>
    public const int MinItemPanels = 5;

    readonly List<Shape> _Plugs = [];

    public Button UpgradeButton { get; private set; } = null!;

    /// <summary>Makes the displayed ship the one that sails, or says that she already is.</summary>
    public ButtonStatusController EquipButton { get; private set; } = null!;
    public Button ShopButton { get; private set; } = null!;
    public AddShipWidget AddShip { get; private set; } = null!;

    protected override Button DefaultButton => EquipButton.Button;

    static Vector2 TileSize => ItemCardViewService.GetSize(ItemCardViewService.DefaultMediumHeight, isLong: true);

    /// <param name="hasNextShip">Whether there is one for <see cref="AddShip"/> to lead to.</param>
    public void ShowBerths(int shipCount, bool hasNextShip)
    {
        AddShip.Shown(hasNextShip);
        foreach (var (index, plug) in _Plugs.Index())
            plug.Shown(index < MinItemPanels - shipCount - 1);
    }

    protected override void Build(RectTransform body, RectTransform buttons)
    {
        UpgradeButton = buttons.Button("", icon: "armory").Says("Hangar/Manage");
        var sail = buttons.Button("", kind: ButtonKind.Primary, icon: "anchor").Says("Hangar/Sail").Grow();
        var sails = Remark(buttons, "anchor", Palette.Signal, "Hangar/Sails");
        EquipButton = buttons.Add(new ButtonStatusController { Button = sail, EnabledStatus = sail, DisabledStatus = sails });

        AddShip = new AddShipWidget(Berth(ShipsScroll.Content));
        for (int i = 1; i < MinItemPanels; i++)
            _Plugs.Add(Berth(ShipsScroll.Content).With(berth => berth.Icon("anchor", 44, Palette.Line.WithAlpha(0.14f)).At(Anchor.Center)));

        ShopButton = Header.Link(body, "shop", "Hangar/Shipyard");
    }

    static Shape Berth(IElement row) =>
        row.Plate(Palette.Ink900.WithAlpha(0.45f), Contour.Card).Bordered(Palette.Line.WithAlpha(0.13f)).Sized(TileSize.X, TileSize.Y);
}
