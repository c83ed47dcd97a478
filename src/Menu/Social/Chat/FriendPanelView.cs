/*
 * Builds the page of private conversations and the entries of its list. The page holds one chat
 * view for all partners and a notice that takes its place while nobody is chosen; ShowConversation
 * switches between them. Neither widget asks the chat service for anything: controllers push
 * names, counts and states in, and clicks go out through Button. An entry handles only hover
 * itself.
 */
using TamberLib.Remote.Chat;

namespace Zeph.Social.Chat;

/// <summary>The page that all private conversations share.</summary>
public sealed class FriendPanelView : Widget
{
    readonly RectTransform _NoSelectFriendOverlay;

    public FriendPanelView(IElement parent, RectTransform friendContainer)
    {
        parent.Box("friends").Add(this);
        ChatView = new ChatView(this).Stretch();
        FriendContainer = friendContainer;
        this.Notice("mail", out _NoSelectFriendOverlay).Says("Chat/NoConversation");
        ShowConversation(false);
    }

    public ChatView ChatView { get; }

    /// <summary>Where the conversations are listed.</summary>
    public RectTransform FriendContainer { get; }

    /// <summary>
    /// Exactly one of the two is visible after a call, so the notice can't cover a conversation.
    /// </summary>
    public void ShowConversation(bool isChosen)
    {
        ChatView.Shown(isChosen);
        _NoSelectFriendOverlay.Shown(!isChosen);
    }
}

/// <summary>One private conversation in the list.</summary>
public sealed class FriendItem : Widget
{
    readonly Shape _Plate, _OnlineCircle;
    readonly ProfileRankView _Rank;
    readonly Badge _Unread;
    float _Hover;

    public FriendItem(IElement parent)
    {
        _Plate = parent.Plate(Color.Clear, Metrics.IconButtonCorner).Sized(0, 60).AsRow(12, new Insets(10, 0, 16, 0)).Named("friend");
        _Plate.Add(this);
        _Rank = new ProfileRankView(_Plate, 40);
        _Unread = _Rank.Badge(0);
        Name = _Plate.Label("").Aligned(TextAlign.Left).Shortened().Grow();
        _OnlineCircle = _Plate.Disc(Color.Clear, 12);
        Button = _Plate.Add(new Button()).WithFocusRing(Metrics.IconButtonCorner);
        // Hover and selection share the plate's colour, so a change of hover repaints through
        // SetSelect with the selection as it is.
        Button.Look += state =>
        {
            _Hover = state.Hover;
            SetSelect(IsSelected);
        };
    }

    public Text Name { get; }
    public Button Button { get; }
    public bool IsSelected { get; private set; }

    public void Show(string name, ChatPlayerMeta? meta)
    {
        Name.Literal = name;
        // A missing meta and a level of 0 both show as level 1.
        _Rank.SetLevel(Math.Max(1, meta?.Level ?? 0));
    }

    /// <summary>A full circle, or an empty one.</summary>
    public void SetOnline(bool isOnline) =>
        _OnlineCircle.Bordered(isOnline ? Palette.Good : Palette.TextLow, 2).Color = isOnline ? Palette.Good : Color.Clear;

    public void SetSelect(bool isSelected)
    {
        IsSelected = isSelected;
        // Selection wins over hover: a selected entry has 0.16 at any hover, an unselected one
        // 0.05 at a hover of 0.5 and is invisible at 0.
        _Plate.Color = Palette.Line.WithAlpha(isSelected ? 0.16f : 0.1f * _Hover);
    }

    public void SetNotify(int count) => _Unread.Count = count;
}
