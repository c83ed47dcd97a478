using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Hangar.Widgets;
using Zeph.Shell;
using Zeph.Shell.Header;

namespace Zeph.Hangar;

/// <summary>The screen for filling one slot.</summary>
public sealed class ChangeSlotUIState() : UIState(typeof(ChangeSlotPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>The controls for filling one slot: the player's items and some for sale, and how the chosen one compares.</summary>
public sealed class ChangeSlotPanel : HangarPanel
{
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;

    public Text Heading { get; private set; } = null!;
    public ShipTitle Title { get; private set; } = null!;
    public ScrollView ItemsScroll { get; private set; } = null!;
    public ItemCardList InventoryItems { get; private set; } = null!;
    public ItemCardList RecommendedItems { get; private set; } = null!;
    public ItemInfoWidget ItemInfoWidget { get; private set; } = null!;
    public Button ToShopButton { get; private set; } = null!;
    public Button CloseButton { get; private set; } = null!;
    public Button ConfirmButton { get; private set; } = null!;
    public BuyControls Buy { get; private set; } = null!;

    /// <summary>Tells a player who is about to buy a second copy where the first one is.</summary>
    public Text AboardNote { get; private set; } = null!;

    /// <summary>Replaces both buttons while the item that is already in the slot is selected.</summary>
    public RectTransform FittedMark { get; private set; } = null!;

    protected override Button DefaultButton => Buy.Object.Active ? Buy.Button : ConfirmButton;

    protected override void Build(RectTransform body)
    {
        ShadeFoot(body, Foot + ItemCardHeight + ShadeAbove);
        Heading = OwnTitle(body);
        Title = new ShipTitle(body, TextStyle.Headline).At(Anchor.TopLeft, Margin, Top);

        var foot = BesidePane(body.Box("items"), WidePane, Foot, ItemCardList.Height);
        ItemsScroll = CardRow(foot);
        InventoryItems = new ItemCardList(ItemsScroll.Content, "Hangar/Yours", _ItemCardViewService);
        RecommendedItems = new ItemCardList(ItemsScroll.Content, "Hangar/Recommended", _ItemCardViewService);
        ToShopButton = foot.Button("", icon: "armory", height: 46).Says("Hangar/ToArmoury").At(Anchor.TopRight, 0, -46);

        var pane = Pane(body, WidePane);
        ItemInfoWidget = pane.ItemInfo(ItemInfoWidgetShowConfig.SlotChange).Grow();
        AboardNote = pane.Label("", color: Palette.TextMid).Aligned(TextAlign.Center);
        var buttons = pane.Row(Gap);
        CloseButton = buttons.Button("").Says("Hangar/Close").Sized(180, ButtonHeight);
        ConfirmButton = buttons.Button("", kind: ButtonKind.Primary, icon: "check").Grow();
        Buy = new BuyControls(buttons).Grow();
        FittedMark = Remark(buttons, "check", Palette.TextMid, "Hangar/Fitted");
    }
}
