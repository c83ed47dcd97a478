using TamberLib.Remote.Chat;

namespace Zeph.Social.Chat;

/// <summary>One message in the list. Names and texts are shown literally, without markup.</summary>
public sealed class MessageView : Widget
{
    const float RankSize = 48;

    readonly ProfileRankView _Rank;
    readonly Icon _ModeratorMark;

    public MessageView(IElement parent, bool hasButtons)
    {
        parent.Row(14, new Insets(0, 8), across: Align.Start).Named("message").Add(this);
        _Rank = new ProfileRankView(this, RankSize);
        var lines = this.Column().Grow();
        var head = lines.Row(8);
        HeaderMessage = head.Label("").Shortened();
        _ModeratorMark = head.Icon("moderator", 18, Palette.Info).WithHint("Port/Moderator");
        Time = head.Label("", TextStyle.Small, Palette.TextLow);
        BodyMessage = lines.Paragraph("", new TextStyle(18), Palette.TextHi).Aligned(TextAlign.Left);
        if (!hasButtons)
            return;

        var buttons = this.Row();
        ReplyButton = buttons.QuietIcon("arrow_left", "Chat/Reply");
        PrivateButton = buttons.QuietIcon("mail", "Chat/WritePrivately");
        ProfileButton = buttons.QuietIcon("profile", "Chat/ShowProfile");
    }

    public Text HeaderMessage { get; }
    public Text BodyMessage { get; }
    public Text Time { get; }

    /// <summary>The three buttons are there only for what others write into a channel.</summary>
    public Button? ProfileButton { get; }
    public Button? ReplyButton { get; }
    public Button? PrivateButton { get; }

    public void ShowSender(string name, ChatPlayerMeta? meta, bool isOwn)
    {
        HeaderMessage.Literal = name;
        HeaderMessage.Color = ChatKit.NameColor(isOwn);
        _Rank.SetLevel(Math.Max(1, meta?.Level ?? 0));
        _ModeratorMark.Shown(meta is { Moderator: true });
    }

    /// <param name="answered">The name of the player whom it answers, if any.</param>
    public void ShowText(string text, string? answered, bool answersPlayer)
    {
        if (answered is null)
        {
            BodyMessage.Literal = text;
            return;
        }

        // The line is read in the direction of the message, not of the name before it.
        string name = $"<color={(answersPlayer ? "signal" : "ally")}>{Markup.Escape(answered)}</color>";
        BodyMessage.Value = $"{Bidi.MarkFor(text)}{name}, {Markup.Escape(text)}";
    }
}
