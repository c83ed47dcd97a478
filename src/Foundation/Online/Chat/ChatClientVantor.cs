using Quill.Localization;
using TamberLib.Formatting;
using TamberLib.Remote.Chat;

namespace TamberLib.Online.Chat;

/// <summary>Updates the chat's client every frame, tracks the window's focus, and filters the player's messages for channels.</summary>
public sealed class ChatClientVantor : Component
{
    [Dependency] readonly IBadWordFilter? _BadWordFilter;

    /// <summary>False before the first connection, and after the game has closed a connection on purpose.</summary>
    bool _IsWanted;

    /// <summary>The filter has found something in a message to this channel.</summary>
    public event Action<string, BanReason>? OnBanWarning;

    public required ChatClientSkerry Chat { get; init; }
    public bool DontDisconnectOnPause { get; init; }
    public bool SendBadWordReports { get; init; }

    public void Connect(string channel, byte[] authData)
    {
        _IsWanted = true;
        Chat.Connect(channel, authData);
    }

    [UnusedByGame]
    public void Disconnect()
    {
        _IsWanted = false;
        Chat.Disconnect();
    }

    public void SendChatMessage(string channel, string text, byte[] metadata)
    {
        Filter(ref text, channel);
        Chat.SendChatMessage(channel, text, metadata: metadata);
    }

    public void Filter(ref string text, string channel)
    {
        if (_BadWordFilter is null)
            return;
        var ownLanguage = _BadWordFilter.Filter(ref text, LocalizationService.Of(App).CurrentLanguage);
        var english = _BadWordFilter.Filter(ref text, SystemLanguage.English);
        if (Chat.IsBanned || !SendBadWordReports)
            return;
        foreach (var reason in ownLanguage.Keys.Concat(english.Keys))
        {
            OnBanWarning?.Invoke(channel, reason);
            Chat.BadWordNotify(channel, reason);
        }
    }

    protected override void OnFrame() => Chat.Update();

    protected override void OnFocus(bool focused)
    {
        if (focused)
            Reconnect();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            Reconnect();
        else if (!DontDisconnectOnPause && Chat.State == ChatClientSkerry.STATE.CONNECTED)
            Chat.Disconnect();
    }

    protected override void OnDestroyed() => Chat.Dispose();

    [Template("Prefabs/Chat/ChatClientVantor")]
    static SceneObject Build() => new SceneObject("ChatClientVantor").Add(new ChatClientVantor
    {
        Chat = new ChatClientSkerry(Clock.Current) { UpdateChannelList = true, HistoryAsEvents = true },
        DontDisconnectOnPause = true,
        SendBadWordReports = true,
    }).Object;

    void Reconnect()
    {
        if (_IsWanted)
            Chat.Connect();
    }
}
