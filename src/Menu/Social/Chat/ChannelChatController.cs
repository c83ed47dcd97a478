using TamberLib.Remote.Chat;
using Zeph.Online.Chat;

namespace Zeph.Social.Chat;

/// <summary>A channel's page, on which the player can answer others, see their profiles and write to them in private.</summary>
/// <param name="openPrivateChat">Takes a participant's token.</param>
public sealed class ChannelChatController(ChatView view, string channel, Action<string> openPrivateChat) : BaseChatController(view)
{
    Guid _ReplyGuid;

    protected override string Channel => channel;

    public override void OpenChat()
    {
        if (!Active)
            ChatView.ReplyView.Button.Clicked += EndReply;
        base.OpenChat();
    }

    public override void CloseChat()
    {
        ChatView.ReplyView.Button.Clicked -= EndReply;
        EndReply();
        base.CloseChat();
    }

    public override void Refresh()
    {
        if (!Active)
            return;
        base.Refresh();
        int present = Chat.GetChannelChatUsers(channel).Count;
        ChatView.Title.Says(channel == ChannelNames.MainChannel ? "Chat/Tab/GlobalChat" : "Chat/Tab/RegionChat");
        ChatView.Subtitle.Says(present > 0 ? "Chat/Present" : "Chat/NobodyPresent", present);
    }

    protected override IReadOnlyList<ChatMessageData> GetHistory() => Chat.GetChannelChatHistory(channel);

    protected override bool SendMessage(string text)
    {
        if (!Chat.SendChatMessage(channel, text, _ReplyGuid))
            return false;
        EndReply();
        return true;
    }

    protected override MessageView BuildRow(ChatMessageData message)
    {
        var row = new MessageView(ChatView.MessageContainer, hasButtons: !Chat.IsOwn(message) && message.FromToken is not null);
        row.ReplyButton?.Clicked += () => BeginReply(message);
        row.PrivateButton?.Clicked += () => openPrivateChat(message.FromToken!);
        row.ProfileButton?.Clicked += () => ShowProfile(message.FromPlayerId);
        return row;
    }

    void BeginReply(ChatMessageData message)
    {
        _ReplyGuid = message.FromPlayerId;
        ChatView.ReplyView.Shown(true).Text.Says("Chat/ReplyingTo", Markup.Escape(Chat.GetMessagePlayerNickname(message)));
        ChatView.TextField.Activate();
    }

    void EndReply()
    {
        _ReplyGuid = Guid.Empty;
        ChatView.ReplyView.Shown(false);
    }
}
