using Quill.UI.Tabs;
using Zeph.Devices;
using Zeph.Shell;
using static Zeph.Localization.Constants.ChatSwitcher;

namespace Zeph.Social.Chat;

/// <summary>The chat.</summary>
public sealed class CommunityUIState() : UIState(typeof(CommunityPanel)), IShadedUIState;

/// <summary>The chat's screen: channels and conversations on the left, the chosen one beside them.</summary>
public sealed class CommunityPanel : MenuPanel
{
    const float Width = 1360, ListWidth = 348, TabHeight = 68;

    [Dependency] readonly InputService _InputService = null!;

    public TabGroup TabSwitcher { get; private set; } = null!;
    public ChatView GlobalChatView { get; private set; } = null!;
    public ChatView RegionChatView { get; private set; } = null!;
    public FriendPanelView FriendPanelView { get; private set; } = null!;

    protected override void Build(RectTransform body)
    {
        OwnHeader(body).Label("", TextStyle.ScreenTitle).Says("Chat/Title");
        var middle = body.Box("middle").Stretch(BelowHeader).AsRow(24, along: Align.Center, across: Align.Stretch);
        var list = middle.Panel().Sized(ListWidth, 0).AsColumn(4, padding: 12);
        TabSwitcher = list.Add(new TabGroup { DefaultTabId = GlobalChat });
        AddTab(GlobalChat, "team");
        AddTab(RegionChat, "language");
        AddTab(Friend, "mail");
        var friends = list.Scroll().Grow();
        friends.Content.AsColumn(4, new Insets(20, 8, 8, 8));

        var pages = middle.Panel().Sized(Width - ListWidth, 0);
        GlobalChatView = TabSwitcher.Page(GlobalChat, new ChatView(pages).Stretch());
        RegionChatView = TabSwitcher.Page(RegionChat, new ChatView(pages).Stretch());
        FriendPanelView = TabSwitcher.Page(Friend, new FriendPanelView(pages, friends.Content).Stretch());
    }

    protected override void ReadKeys() => TabSwitcher.Step(_InputService.Interface.Step);

    void AddTab(string id, string icon)
    {
        var plate = TabSwitcher.Plate(Color.Clear, Metrics.IconButtonCorner).Sized(0, TabHeight).AsRow(16, new Insets(18, 0)).Named(id);
        var symbol = plate.Icon(icon, 28);
        var caption = plate.Label("", TextStyle.Row).Says("Chat/Tab/" + id);
        TabSwitcher.Tab(plate, id, Metrics.IconButtonCorner, lit =>
        {
            plate.PaintAsRow(lit.Hover, lit.Selected);
            symbol.Color = Color.Lerp(Palette.TextMid, Palette.Signal, lit.Selected);
            caption.Color = Color.Lerp(Palette.TextMid, Palette.TextHi, lit.Either);
        });
    }
}
