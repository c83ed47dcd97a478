using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Remote.Backend;
using Zeph.Online.Backend;
using Zeph.Online.Chat;
using Zeph.Social.Profiles;
using Zeph.UI.Windows;

namespace Zeph.Social.Chat;

/// <summary>Shows one channel or conversation on a page while it is open, and sends what is typed there.</summary>
public abstract class BaseChatController(ChatView view) : IDisposable
{
    const double SecondsBetweenRefreshes = 60;

    /// <summary>Old rows stay while the player has scrolled up, until there are more than this.</summary>
    const int MaxRows = 3 * ChatService.MessageLimit;

    [Dependency] readonly ChatService _ChatService = null!;
    [Dependency] readonly BanChatService _Bans = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Dictionary<ChatMessageData, MessageView> _Rows = [];
    IDisposable? _NextRefresh;

    public bool Active { get; private set; }
    public ChatView ChatView => view;

    protected ChatService Chat => _ChatService;

    /// <summary>Null for a private conversation.</summary>
    protected abstract string? Channel { get; }

    public virtual void OpenChat()
    {
        if (Active)
            return;
        Active = true;
        view.SendButton.Clicked += Send;
        view.InfoButton.Clicked += ShowRules;
        Refresh();
        view.RotateToBottom(immediate: true);
    }

    public virtual void CloseChat()
    {
        Active = false;
        view.SendButton.Clicked -= Send;
        view.InfoButton.Clicked -= ShowRules;
        _NextRefresh?.Dispose();
    }

    public virtual void Dispose()
    {
        CloseChat();
        ClearMessages();
    }

    /// <summary>Updates the page: its messages with their senders and ages, and whether the player may write.</summary>
    public virtual void Refresh()
    {
        if (!Active)
            return;
        UpdateHistory();
        RefreshBan();
    }

    public void ClearMessages()
    {
        foreach (var message in _Rows.Keys.ToList())
            RemoveRow(message);
    }

    protected abstract IReadOnlyList<ChatMessageData> GetHistory();

    protected abstract bool SendMessage(string text);

    protected abstract MessageView BuildRow(ChatMessageData message);

    protected void ShowProfile(Guid player) => _UIWindowsService.ScheduleWindowOpening(
        typeof(MiniProfileWindow), WindowsParameters.Default, new MiniProfileSetup(player, Channel ?? ""));

    void UpdateHistory()
    {
        var history = GetHistory();
        if (view.FollowsNewest || _Rows.Count > MaxRows)
        {
            foreach (var message in _Rows.Keys.Except(history).ToList())
                RemoveRow(message);
        }

        foreach (var message in history.Where(message => !_Rows.ContainsKey(message)))
        {
            int place = _Rows.Keys.Count(older => older.UTC <= message.UTC);
            _Rows[message] = BuildRow(message);
            _Rows[message].Object.SiblingIndex = place;
        }

        foreach (var (message, row) in _Rows)
            Show(message, row);
        string reason = _ChatService.HasServer ? "Chat/Empty" : "Chat/Offline";
        view.ShowEmpty(_Rows.Count == 0 ? reason : null);
    }

    void Show(ChatMessageData message, MessageView row)
    {
        row.ShowSender(
            _ChatService.GetMessagePlayerNickname(message), _ChatService.GetPlayerMeta(message.FromToken), _ChatService.IsOwn(message));
        string? answered = _ChatService.GetClientInfoByGuid(message.ToPlayerId) is { } addressee ? _ChatService.NameOf(addressee) : null;
        row.ShowText(message.MessageText, answered, message.ToPlayerId == _AccountInfoService.PlayerIdGuid);

        // The message has the server's time, which may be far from the player's clock.
        var sentByOwnClock = Clock.Current.UtcNow + (message.UTC - _SharedTime.Now);
        row.Time.Literal = sentByOwnClock.ToElapsedTime(_Localization);
    }

    void RemoveRow(ChatMessageData message)
    {
        _Rows.Remove(message, out var row);
        row!.Object.DestroyNow();
    }

    void RefreshBan()
    {
        view.TextField.Interactable = view.SendButton.Interactable = _ChatService.HasServer;
        bool isBanned = _Bans.HasBan(Channel, out var reason, out float seconds) && _ChatService.Connected;
        if (isBanned)
            view.ShowBan(reason, seconds);
        else
            view.ShowBanner(_ChatService.HasServer && !_ChatService.Connected ? "Chat/Reconnecting" : null);
        _NextRefresh?.Dispose();
        _NextRefresh = Clock.Current.After(isBanned ? Math.Min(seconds, SecondsBetweenRefreshes) : SecondsBetweenRefreshes, Refresh);
    }

    void Send()
    {
        string text = view.TextField.Value.Trim();
        if (text.Length == 0)
            return;
        if (_Bans.HasBan(Channel, out var reason, out _))
        {
            _SignalBus.FireSignal(new BanChatNotificationSignal(reason));
        }
        else if (SendMessage(text))
        {
            view.TextField.Value = "";
            view.RotateToBottom(immediate: false);
        }
    }

    void ShowRules() => _UIWindowsService.ScheduleWindowOpening(
        typeof(ChatRulesWindow), WindowsParameters.Default, new ChatRulesWindow.SetupData());
}
