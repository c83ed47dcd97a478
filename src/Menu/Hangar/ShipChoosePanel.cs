using Vantor.Interface;
using Zeph.Cards;
using Zeph.Hangar.Widgets;
using Zeph.Localization;

namespace Zeph.Hangar;

/// <summary>The fleet screen's own controls.</summary>
public sealed class ShipChoosePanel : ShipRowPanel
{
    /// <summary>Empty berths fill the row up to so many tiles.</summary>
    public const int MinItemPanels = 5;

    readonly List<Shape> _Plugs = [];

    public Button UpgradeButton { get; private set; } = null!;
    public Button EquipButton { get; private set; } = null!;
    public Button ShopButton { get; private set; } = null!;
    public AddShipWidget AddShip { get; private set; } = null!;

    /// <summary>In place of <see cref="EquipButton"/> for the ship that is in command.</summary>
    public RectTransform EquippedMark { get; private set; } = null!;

    protected override Button DefaultButton => EquipButton;

    static Vector2 TileSize => ItemCardViewService.GetSize(ItemCardViewService.DefaultMediumHeight, isLong: true);

    public void ShowPlugs(int shipCount)
    {
        foreach (var (index, plug) in _Plugs.Index())
            plug.Shown(index < MinItemPanels - shipCount - 1);
    }

    protected override void Build(RectTransform body, RectTransform buttons)
    {
        ShopButton = Link(body, "shop", "Hangar/Shipyard");
        UpgradeButton = buttons.Button("", icon: "armory").Says("Hangar/Manage");
        EquipButton = buttons.Button("", kind: ButtonKind.Primary, icon: "anchor").Says("Hangar/Sail").Grow();
        EquippedMark = Remark(buttons, "anchor", Palette.Signal, "Hangar/Sails");

        AddShip = AddShipWidget.AddTo(Berth(ShipsScroll.Content));
        for (int i = 1; i < MinItemPanels; i++)
            _Plugs.Add(Berth(ShipsScroll.Content).With(berth => berth.Icon("anchor", 44, Palette.Line.WithAlpha(0.14f)).At(Anchor.Center)));
    }

    static Shape Berth(IElement row) =>
        row.Plate(Palette.Ink900.WithAlpha(0.45f), Contour.Card).Bordered(Palette.Line.WithAlpha(0.13f)).Sized(TileSize.X, TileSize.Y);
}
