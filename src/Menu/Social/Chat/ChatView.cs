using TamberLib.Remote.Backend;
using TamberLib.Remote.Chat;
using Zeph.UI.Timers;

namespace Zeph.Social.Chat;

/// <summary>One page of the chat. Its list stays at the newest message until the player scrolls up.</summary>
public sealed class ChatView : Widget
{
    const float Padding = 24, NearEnough = 4;

    /// <summary>With more pages than this below, there is a button that scrolls down.</summary>
    const float PagesToShowDownButton = 0.5f;

    /// <summary>Rows that were just built have their heights only after the layout has run.</summary>
    const int FramesToSettle = 3;

    readonly RectTransform _Empty;
    readonly Text _EmptyText;
    readonly ChatBanner _Banner;
    float _LastOffset;
    int _FramesToJump;

    public ChatView(IElement parent)
    {
        parent.Column().Named("chat").Add(this);
        var head = this.Row(16, new Insets(Padding, 0, 12, 0)).Sized(0, 72);
        head.Divider().Along(Anchor.Bottom, 1);
        Title = head.Label("", TextStyle.PanelTitle).Shortened();
        Subtitle = head.Label("", TextStyle.Body, Palette.TextLow).Grow();
        ProfileButton = head.QuietIcon("profile", "Chat/ShowProfile").Shown(false);
        InfoButton = head.Button("", kind: ButtonKind.Quiet, icon: "info", height: 48).Says("Chat/Rules");

        var room = this.Box("messages").Grow();
        ScrollRect = room.Scroll().Stretch();
        ScrollRect.Content.AsColumn(4, new Insets(Padding, 12, 16, 12));
        _EmptyText = room.Notice("chat", out _Empty);
        DownButton = room.IconButton("chevron_down", () => RotateToBottom(immediate: false), round: true)
            .At(Anchor.Bottom, 0, 16).WithHint("Chat/Newest").Shown(false);

        var foot = this.Column(12, new Insets(Padding, 16, Padding, 20));
        foot.Divider().Along(Anchor.Top, 1);
        _Banner = new ChatBanner(foot).Shown(false);
        ReplyView = new ReplyView(foot).Shown(false);
        var line = foot.Row(12);
        TextField = line.Field(maxLength: Consts.MaxMessageLength).Grow();
        TextField.Placeholder!.Says("Chat/Write");
        SendButton = line.Button("", kind: ButtonKind.Primary, height: 50).Says("Chat/Send");
        TextField.Submitted += _ => SendButton.Click();
    }

    public Text Title { get; }
    public Text Subtitle { get; }

    /// <summary>Only for a private conversation: in a channel each message has one.</summary>
    public Button ProfileButton { get; }
    public Button InfoButton { get; }
    public ScrollView ScrollRect { get; }
    public Button DownButton { get; }
    public ReplyView ReplyView { get; }
    public TextField TextField { get; }
    public Button SendButton { get; }

    public RectTransform MessageContainer => ScrollRect.Content;
    public bool FollowsNewest { get; private set; } = true;

    float HiddenBelow => ScrollRect.Range.Y - ScrollRect.Offset.Y;

    public void RotateToBottom(bool immediate)
    {
        FollowsNewest = true;
        _FramesToJump = immediate ? FramesToSettle : 0;
    }

    /// <param name="key">The key of the sentence that is shown instead of messages; null hides it.</param>
    public void ShowEmpty(string? key)
    {
        _Empty.Shown(key is not null);
        if (key is not null)
            _EmptyText.Says(key);
    }

    /// <inheritdoc cref="ChatBanner.Show"/>
    public void ShowBanner(string? key) => _Banner.Show(key);

    public void ShowBan(BanReason reason, float seconds) =>
        _Banner.Show(Constants.MenuStringKeys.GetCantSendMessageReason(reason), SharedTime.Current.Now.AddSeconds(seconds));

    protected override void OnLateFrame()
    {
        bool hasMovedUp = ScrollRect.Offset.Y < _LastOffset;
        FollowsNewest = _FramesToJump > 0 || HiddenBelow <= NearEnough || (FollowsNewest && !hasMovedUp);
        if (_FramesToJump > 0)
        {
            _FramesToJump--;
            ScrollRect.NormalizedPosition = Vector2.Zero;
        }
        else if (FollowsNewest && HiddenBelow > NearEnough && !ScrollRect.IsDragged)
        {
            ScrollRect.GlideTo(ScrollRect.Range);
        }

        _LastOffset = ScrollRect.Offset.Y;
        DownButton.Shown(!FollowsNewest && HiddenBelow > PagesToShowDownButton * ScrollRect.Viewport.Size.Y);
    }
}

/// <summary>The line above the field that says why nothing can be sent.</summary>
sealed class ChatBanner : Widget
{
    readonly Text _Reason;
    readonly Countdown _Countdown;

    public ChatBanner(IElement parent)
    {
        parent.Plate(Palette.Warn.WithAlpha(0.12f), Metrics.ButtonCorner).Bordered(Palette.Warn.WithAlpha(0.4f))
            .Sized(0, 48).AsRow(12, new Insets(16, 0)).Named("banner").Add(this);
        this.Icon("warning", 22, Palette.Warn);
        _Reason = this.Label("").Grow();
        _Countdown = new Countdown(this);
    }

    /// <param name="key">The key of the sentence that says why nothing can be sent; null hides the banner.</param>
    public void Show(string? key, DateTime? until = null)
    {
        this.Shown(key is not null);
        if (key is not null)
            _Reason.Says(key);
        _Countdown.Shown(until is not null);
        if (until is { } end)
            _Countdown.CountDownTo(end);
    }
}

/// <summary>The line above the field that says who is being answered.</summary>
public sealed class ReplyView : Widget
{
    public ReplyView(IElement parent)
    {
        parent.Plate(Palette.Line.WithAlpha(0.08f), Metrics.ButtonCorner).AsRow(12, new Insets(16, 0, 0, 0)).Named("reply").Add(this);
        this.Icon("arrow_left", 20, Palette.Ally);
        Text = this.Label("", color: Palette.TextMid).Grow();
        Button = this.QuietIcon("close", "Chat/EndReply");
    }

    public Text Text { get; }
    public Button Button { get; }
}
