using TamberLib.Remote.Chat;
using Zeph.Online.Chat;

namespace Zeph.Social.Chat;

/// <summary>One private conversation: its entry in the list and, while it is open, the page that all of them share.</summary>
public sealed class PrivateChatController(ChatView view, string token, FriendItem entry) : BaseChatController(view)
{
    /// <summary>What was typed for one partner must not go to the next.</summary>
    string _Draft = "";

    /// <summary>The time of the last message. A conversation that has only just been opened has none, and counts as the newest.</summary>
    public DateTime Latest => GetHistory() is [.., var last] ? last.UTC : DateTime.MaxValue;

    protected override string? Channel => null;

    public override void OpenChat()
    {
        if (!Active)
        {
            ChatView.TextField.Value = _Draft;
            ChatView.ProfileButton.Clicked += ShowPartner;
        }

        base.OpenChat();
    }

    public override void CloseChat()
    {
        if (Active)
            _Draft = ChatView.TextField.Value;
        ChatView.ProfileButton.Clicked -= ShowPartner;
        base.CloseChat();
        ClearMessages();
    }

    public override void Dispose()
    {
        base.Dispose();
        entry.Object.Destroy();
    }

    public void MoveInList(int place) => entry.Object.SiblingIndex = place;

    public override void Refresh()
    {
        string name = Chat.NameOf(Chat.GetClientInfo(token));

        // Every player's game stays in the channel of reports, even in a battle.
        bool isOnline = Chat.GetChannelChatUsers(ChannelNames.ReportChannel).Contains(token);
        if (Active)
        {
            base.Refresh();
            Chat.MarkRead(token);
            ChatView.Title.Literal = name;
            ChatView.Subtitle.Says(isOnline ? "Chat/Online" : "Chat/Away");
            ChatView.ProfileButton.Shown(Chat.GetPlayerId(token) != Guid.Empty);
        }

        entry.Show(name, Chat.GetPlayerMeta(token));
        entry.SetOnline(isOnline);
        entry.SetSelect(Active);
        entry.SetNotify(Chat.CountUnread(token));
    }

    protected override IReadOnlyList<ChatMessageData> GetHistory() => Chat.GetPrivateChatHistory(token);

    protected override bool SendMessage(string text) => Chat.SendChatMessageTo(Chat.GetClientInfo(token), text);

    protected override MessageView BuildRow(ChatMessageData message) => new MessageView(ChatView.MessageContainer, hasButtons: false);

    void ShowPartner() => ShowProfile(Chat.GetPlayerId(token));
}
