using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Hangar.Widgets;
using Zeph.Shell;
using Zeph.Shell.Header;

namespace Zeph.Hangar;

/// <summary>One ship with its slots and upgrades.</summary>
public sealed class ShipManageUIState() : UIState(
    typeof(ShipManagePanel), typeof(ShipInfoPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>The controls for one owned ship: her card, and the details of her or of one of her slots.</summary>
public sealed class ShipManagePanel : HangarPanel
{
    const float ShipCardHeight = 100;

    [Dependency] readonly HeaderPanel _Header = null!;

    public Button FleetButton { get; private set; } = null!;
    public ShipTitle Title { get; private set; } = null!;
    public ItemCardView ShipView { get; private set; } = null!;
    public ItemInfoWidget ItemInfoWidget { get; private set; } = null!;
    public Button ShipEquipButton { get; private set; } = null!;
    public RectTransform ShipEquippedMark { get; private set; } = null!;
    public Button ReplaceButton { get; private set; } = null!;

    /// <summary>For a unit that can still be improved, where replacing it is not the next step.</summary>
    public Button SmallReplaceButton { get; private set; } = null!;

    /// <summary>Replaces both buttons for a slot whose item is built in.</summary>
    public RectTransform LockedMark { get; private set; } = null!;

    protected override Button? DefaultButton => Array.Find(
        [ShipEquipButton, ReplaceButton, ItemInfoWidget.UpgradeLevelButton, ItemInfoWidget.MergeButton],
        button => button?.IsReachable == true);

    protected override void Build(RectTransform body)
    {
        ShadeFoot(body, Foot + ItemCardHeight + ShadeAbove);
        var head = BesidePane(body.Row(Gap), WidePane, Top, ShipCardHeight, Anchor.Top);
        ShipView = OwnCard(head, ShipCardHeight, ItemCardType.ItemViewSmall_Long);
        Title = new ShipTitle(head, TextStyle.Headline).Grow();

        var pane = Pane(body, WidePane);
        ItemInfoWidget = pane.ItemInfo(ItemInfoWidgetShowConfig.Manage).Grow();
        var buttons = pane.Row(Gap);
        ShipEquipButton = buttons.Button("", kind: ButtonKind.Primary, icon: "anchor").Says("Hangar/Sail").Grow();
        ShipEquippedMark = Remark(buttons, "anchor", Palette.Signal, "Hangar/Sails");
        ReplaceButton = buttons.Button("", kind: ButtonKind.Primary, icon: "swap").Says("Hangar/Replace").Grow();
        SmallReplaceButton = buttons.Button("", icon: "swap").Says("Hangar/Replace").Grow();
        LockedMark = Remark(buttons, "lock", Palette.TextMid, "Hangar/LockedSlot");

        FleetButton = _Header.Link(body, "fleet", "Hangar/Fleet");
    }
}
