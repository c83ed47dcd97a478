using TamberLib.Remote.Chat;
using Zeph.Social.Profiles;

namespace Zeph.Social.Chat;

/// <summary>One message in the list. Names and texts are shown literally, without markup.</summary>
public sealed class MessageView : Widget
{
    const float RankSize = 48;

    ProfileRankView _Rank = null!;
    Icon _ModeratorMark = null!;

    public Text HeaderMessage { get; private set; } = null!;
    public Text BodyMessage { get; private set; } = null!;
    public Text Time { get; private set; } = null!;

    /// <summary>The three buttons are there only for what others write into a channel.</summary>
    public Button? ProfileButton { get; private set; }
    public Button? ReplyButton { get; private set; }
    public Button? PrivateButton { get; private set; }

    public static MessageView Build(IElement parent, bool hasButtons)
    {
        var row = parent.Row(14, new Insets(0, 8), across: Align.Start).Named("message");
        var view = row.Add(new MessageView { _Rank = ProfileRankView.Build(row, RankSize) });
        var lines = row.Column().Grow();
        var head = lines.Row(8);
        view.HeaderMessage = head.Label("").Shortened();
        view._ModeratorMark = head.Icon("moderator", 18, Palette.Info).WithHint("Port/Moderator");
        view.Time = head.Label("", TextStyle.Small, Palette.TextLow);
        view.BodyMessage = lines.Paragraph("", new TextStyle(18), Palette.TextHi).Aligned(TextAlign.Left);
        if (!hasButtons)
            return view;

        var buttons = row.Row();
        view.ReplyButton = buttons.QuietIcon("arrow_left", "Chat/Reply");
        view.PrivateButton = buttons.QuietIcon("mail", "Chat/WritePrivately");
        view.ProfileButton = buttons.QuietIcon("profile", "Chat/ShowProfile");
        return view;
    }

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
            BodyMessage.Literal = text;
        else
            BodyMessage.Value = $"<color={(answersPlayer ? "signal" : "ally")}>{Markup.Escape(answered)}</color>, {Markup.Escape(text)}";
    }
}
