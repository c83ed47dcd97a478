using TamberLib.Remote.Chat;
using Zeph.Social.Profiles;

namespace Zeph.Social.Chat;

/// <summary>The page that all private conversations share.</summary>
public sealed class FriendPanelView : Widget
{
    RectTransform _NoSelectFriendOverlay = null!;

    public required ChatView ChatView { get; init; }

    /// <summary>Where the conversations are listed.</summary>
    public required RectTransform FriendContainer { get; init; }

    public static FriendPanelView Build(IElement parent, RectTransform friendContainer)
    {
        var page = parent.Box("friends");
        var view = page.Add(new FriendPanelView { ChatView = ChatView.Build(page).Stretch(), FriendContainer = friendContainer });
        page.Notice("mail", out view._NoSelectFriendOverlay).Says("Chat/NoConversation");
        view.ShowConversation(false);
        return view;
    }

    public void ShowConversation(bool isChosen)
    {
        ChatView.Shown(isChosen);
        _NoSelectFriendOverlay.Shown(!isChosen);
    }
}

/// <summary>One private conversation in the list.</summary>
public sealed class FriendItem : Widget
{
    Shape _Plate = null!, _OnlineCircle = null!;
    ProfileRankView _Rank = null!;
    Badge _Unread = null!;
    float _Hover;

    public required Text Name { get; init; }
    public required Button Button { get; init; }
    public bool IsSelected { get; private set; }

    public static FriendItem Build(IElement parent)
    {
        var plate = parent.Plate(Color.Clear, Metrics.IconButtonCorner).Sized(0, 60).AsRow(12, new Insets(10, 0, 16, 0)).Named("friend");
        var rank = ProfileRankView.Build(plate, 40);
        var item = plate.Add(new FriendItem
        {
            _Plate = plate,
            _Rank = rank,
            _Unread = rank.Badge(0),
            Name = plate.Label("").Aligned(TextAlign.Left).Shortened().Grow(),
            _OnlineCircle = plate.Disc(Color.Clear, 12),
            Button = plate.Add(new Button()).WithFocusRing(Metrics.IconButtonCorner),
        });
        item.Button.Look += state =>
        {
            item._Hover = state.Hover;
            item.SetSelect(item.IsSelected);
        };
        return item;
    }

    public void Show(string name, ChatPlayerMeta? meta)
    {
        Name.Literal = name;
        _Rank.SetLevel(Math.Max(1, meta?.Level ?? 0));
    }

    /// <summary>A full circle, or an empty one.</summary>
    public void SetOnline(bool isOnline) =>
        _OnlineCircle.Bordered(isOnline ? Palette.Good : Palette.TextLow, 2).Color = isOnline ? Palette.Good : Color.Clear;

    public void SetSelect(bool isSelected)
    {
        IsSelected = isSelected;
        _Plate.Color = Palette.Line.WithAlpha(isSelected ? 0.16f : 0.1f * _Hover);
    }

    public void SetNotify(int count) => _Unread.Count = count;
}
