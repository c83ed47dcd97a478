using Zeph.Hangar.Widgets;
using Zeph.Shell;
using Zeph.Shell.Header;

namespace Zeph.Hangar;

/// <summary>The ship shop.</summary>
public sealed class ShipsUIState() : UIState(
    typeof(ShipShopPanel), typeof(ShipInfoPanel), typeof(ItemInfoPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>The shipyard's own controls.</summary>
public sealed class ShipShopPanel : ShipRowPanel
{
    public Button FleetButton { get; private set; } = null!;
    public Button TestDriveButton { get; private set; } = null!;
    public BuyControls Buy { get; private set; } = null!;

    /// <summary>Replaces <see cref="Buy"/> for a ship that the player owns.</summary>
    public RectTransform PurchasedMark { get; private set; } = null!;

    protected override Button DefaultButton => Buy.Button;

    protected override void Build(RectTransform body, RectTransform buttons)
    {
        TestDriveButton = buttons.Button("", icon: "play").Says("Hangar/TestDrive").WithHint("Hangar/TestDriveHint");
        Buy = new BuyControls(buttons).Grow();
        PurchasedMark = Remark(buttons, "check", Palette.Good, "Hangar/Owned");

        FleetButton = Header.Link(body, "fleet", "Hangar/Fleet");
    }
}
