/*
 * Keeps the chat panel and the home screen's line in step with the chat service. Signals only set
 * _IsStale; the next late update runs Refresh, which settles the followed channel, picks the
 * controller to open, closes the former one and redraws panel and line. Controllers are made when
 * first needed and kept by channel name or partner token. Nothing is shown before Initialize, and
 * Deinitialize undoes it; outside that span Refresh only clears the flag.
 */
using Quill.Toolbox;
using TamberLib;
using TamberLib.Remote.Chat;
using Zeph.Online.Chat;
using Zeph.Shell;
using Zeph.Shell.Port;
using static Zeph.Localization.Constants.ChatSwitcher;

namespace Zeph.Social.Chat;

/// <summary>
/// The chat in port: it joins the channels, keeps the home screen's line, and gives the chosen page of the panel its controller. Every
/// signal of the chat service marks all of it as stale, so that a burst of messages is shown once, at the end of the frame.
/// </summary>
public sealed class MenuChatService : MenuScreenService<CommunityUIState>
{
    /// <summary>A regional channel with more messages than this is shown first.</summary>
    const int MessagesOfALivelyChannel = 10;

    [Dependency] readonly ChatService _ChatService = null!;
    [Dependency] readonly CommunityPanel _Panel = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly Container _Container = null!;

    readonly Dictionary<string, ChannelChatController> _ChannelChats = [];
    readonly Dictionary<string, PrivateChatController> _PrivateChats = [];
    /// <summary>
    /// The controller whose conversation is on screen; null while the panel is hidden or no partner
    /// is chosen. Refresh compares it with the new choice to know when to close it.
    /// </summary>
    BaseChatController? _OpenChat;
    /// <summary>
    /// The channel that was really joined. It is kept here because the service may already name
    /// another one when this one has to be left.
    /// </summary>
    string _RegionalChannel = "";
    string? _SelectedPartner;
    bool _IsInitialized, _IsStale, _FollowsRegion;

    public ChatWidget Widget { get; private set; } = null!;

    /// <summary>The channel whose last message the home screen shows.</summary>
    string ActiveChannel => _FollowsRegion ? _RegionalChannel : ChannelNames.MainChannel;

    public override void Load()
    {
        base.Load();
        Widget = new ChatWidget(_MainPanel[PortPlace.Chat]).Shown(false);
        Widget.Button.Clicked += OpenChatPanel;
        MarkStaleOn<ChatConnectedSignal>();
        MarkStaleOn<NewChannelMessageSignal>();
        MarkStaleOn<ChatChannelHistoryUpdated>();
        MarkStaleOn<ChannelUsersListUpdateSignal>();
        MarkStaleOn<NewPrivateMessageSignal>();
        MarkStaleOn<ChatPrivateHistoryUpdatedSignal>();
        MarkStaleOn<BanChatSignal>();
        _Localization.OnChangeLocale += OnLocaleChanged;
        _VantorEventProvider.OnLateUpdate += OnLateUpdate;
    }

    public override void Unload()
    {
        base.Unload();
        _VantorEventProvider.OnLateUpdate -= OnLateUpdate;
        _Localization.OnChangeLocale -= OnLocaleChanged;
        Deinitialize();
    }

    public void Initialize()
    {
        if (_IsInitialized)
            return;
        _IsInitialized = true;
        _RegionalChannel = _ChatService.CurrentRegionalChannel;
        _ChatService.JoinChannel(ChannelNames.MainChannel);
        _ChatService.JoinChannel(_RegionalChannel);

        // Without a server there are never any messages.
        Widget.Shown(_ChatService.HasServer);
        Refresh();
    }

    public void Deinitialize()
    {
        if (!_IsInitialized)
            return;
        _IsInitialized = false;
        _OpenChat = null;
        _SelectedPartner = null;
        Leave(ChannelNames.MainChannel);
        Leave(_RegionalChannel);
        // Disposing also destroys the entry in the list, so after the next Initialize the entries
        // are built anew.
        foreach (var controller in _PrivateChats.Values)
            controller.Dispose();
        _PrivateChats.Clear();
        Widget.Shown(false);
    }

    public void OpenChatPanel() => _UIPanelService.SwitchToState<CommunityUIState>(needSaveHistory: true);

    public void OpenPrivateChat(string token)
    {
        // The tab comes before the partner: a change of tab runs OnPageChosen, which may select a
        // partner with news, and the token set afterwards must win.
        _Panel.TabSwitcher.SetSelectedTab(Friend, immediate: false);
        _SelectedPartner = token;
        // This can't wait for the late update, because FocusTextField acts on _OpenChat, which
        // Refresh sets.
        Refresh();
        FocusTextField();
    }

    protected override void ConnectControls()
    {
        // The tab is set before the handler is added, so this first choice doesn't count as one
        // made by the player.
        _Panel.TabSwitcher.SetSelectedTab(_FollowsRegion ? RegionChat : GlobalChat, immediate: true);
        _Panel.TabSwitcher.OnTabChanged += _ => OnPageChosen();
    }

    protected override void OnEnter()
    {
        // The order matters: first a partner may be selected, then Refresh opens that
        // conversation, then its text field gets the focus.
        OnPageChosen();
        Refresh();
        FocusTextField();
    }

    /// <summary>
    /// The refresh that follows finds the panel hidden, chooses no chat and so closes the open one,
    /// which for a private chat also saves its draft.
    /// </summary>
    protected override void OnExit() => _IsStale = true;

    void MarkStaleOn<TSignal>() => Listen<TSignal>(_ => _IsStale = true);

    void OnLateUpdate()
    {
        if (_IsStale)
            Refresh();
    }

    /// <summary>If only one conversation has new messages, opening the private page selects it.</summary>
    void OnPageChosen()
    {
        _IsStale = true;
        // The pattern matches a list of exactly one. With unread counts of 0, 3 and 0 the second
        // partner is selected; with 2, 3 and 0 the selection stays as it was.
        if (_Panel.TabSwitcher.SelectedTabId == Friend && _ChatService.PrivatePartners.Where(HasNews).ToList() is [var partner])
            _SelectedPartner = partner;

        bool HasNews(string token) => _ChatService.CountUnread(token) > 0;
    }

    void FocusTextField()
    {
        if (_ChatService.Connected && !App.Current.Input.UsesGamepad)
            _OpenChat?.ChatView.TextField.Activate();
    }

    void OnLocaleChanged()
    {
        if (!_IsInitialized)
            return;
        // The old channel must be left before the field is overwritten, as its name is the key to
        // its controller and its history.
        Leave(_RegionalChannel);
        _RegionalChannel = _ChatService.CurrentRegionalChannel;
        _ChatService.JoinChannel(_RegionalChannel);
        Refresh();
    }

    void Leave(string channel)
    {
        // A channel whose page was never opened has no controller, but it is still left and its
        // history cleared. Removing the key makes ChosenChat build a new controller if the channel
        // is joined again.
        if (_ChannelChats.Remove(channel, out var controller))
            controller.Dispose();
        _ChatService.LeaveChannel(channel);
        _ChatService.ClearHistory(channel);
    }

    void Refresh()
    {
        // Cleared first, so that a signal raised during the refresh marks the chat as stale again
        // and is handled in the next late update.
        _IsStale = false;
        if (!_IsInitialized)
            return;
        // Until the panel is built, the traffic decides: 10 regional messages keep the main
        // channel, 11 switch to the regional one. Afterwards the chosen tab decides, and the
        // private tab leaves the last choice in place.
        if (!_Panel.IsBuilt)
            _FollowsRegion = _ChatService.GetChannelChatHistory(_RegionalChannel).Count > MessagesOfALivelyChannel;
        else if (_Panel.TabSwitcher.SelectedTabId != Friend)
            _FollowsRegion = _Panel.TabSwitcher.SelectedTabId == RegionChat;

        var chosen = _Panel.IsShown ? ChosenChat() : null;
        // The old chat is closed before RefreshPanel opens the new one. Private chats share one
        // view, and closing reads the draft from its text field, which opening the next one
        // overwrites.
        if (chosen != _OpenChat)
            _OpenChat?.CloseChat();
        _OpenChat = chosen;
        if (_Panel.IsShown)
            RefreshPanel();
        UpdateMainScreenMessage();
    }

    BaseChatController? ChosenChat()
    {
        // On the private page null means that no partner is chosen. On the other pages Refresh has
        // already set _FollowsRegion from the tab, so ActiveChannel and the view below belong to
        // the same page.
        if (_Panel.TabSwitcher.SelectedTabId == Friend)
            return _SelectedPartner is null ? null : PrivateChat(_SelectedPartner);
        if (_ChannelChats.TryGetValue(ActiveChannel, out var known))
            return known;
        var view = _FollowsRegion ? _Panel.RegionChatView : _Panel.GlobalChatView;
        return _ChannelChats[ActiveChannel] = Injected(new ChannelChatController(view, ActiveChannel, OpenPrivateChat));
    }

    PrivateChatController PrivateChat(string token)
    {
        if (_PrivateChats.TryGetValue(token, out var known))
            return known;
        // Making the controller also adds an entry to the list. Controllers must therefore be made
        // only here, behind the lookup, or a partner would be listed twice.
        var entry = new FriendItem(_Panel.FriendPanelView.FriendContainer);
        entry.Button.Clicked += () => OpenPrivateChat(token);
        return _PrivateChats[token] = Injected(new PrivateChatController(_Panel.FriendPanelView.ChatView, token, entry));
    }

    T Injected<T>(T controller) where T : BaseChatController
    {
        // The container gets the controller after its constructor has run, so injected services
        // can't be used in that constructor.
        _Container.Inject(controller);
        return controller;
    }

    void RefreshPanel()
    {
        _Panel.FriendPanelView.ShowConversation(_SelectedPartner is not null);
        // A chat that has just been chosen is opened; one that is open already is only redrawn, so
        // its text field keeps what is being typed.
        if (_OpenChat is { Active: false })
            _OpenChat.OpenChat();
        else
            _OpenChat?.Refresh();
        // The union keeps partners who were picked from a channel but have no messages yet. The
        // list is copied because PrivateChat may add to _PrivateChats, which must not change while
        // its keys are being read.
        foreach (string token in _ChatService.PrivatePartners.Union(_PrivateChats.Keys).ToList())
        {
            // The open chat was brought up to date above; the others need it for their name,
            // circle and unread count in the list.
            if (PrivateChat(token) != _OpenChat)
                PrivateChat(token).Refresh();
        }

        // The newest first.
        foreach (var (place, chat) in _PrivateChats.Values.OrderByDescending(chat => chat.Latest).Index())
            chat.MoveInList(place);
    }

    void UpdateMainScreenMessage()
    {
        // The badge counts private messages only; channels add nothing to it.
        Widget.Unread.Count = _ChatService.PrivatePartners.Sum(_ChatService.CountUnread);
        // Being offline comes first, so that an old message isn't shown as if the chat were
        // running. An empty history falls through to the text for no new messages.
        if (!_ChatService.Connected)
            Widget.SetMessage("", _Localization.Get("Chat/IsOffline"));
        else if (_ChatService.GetChannelChatHistory(ActiveChannel) is [.., var last])
            Widget.SetMessage(_ChatService.GetMessagePlayerNickname(last), last.MessageText, _ChatService.IsOwn(last));
        else
            Widget.SetMessage("", _Localization.Get(Constants.MenuStringKeys.NoNewMessagesInChat));
    }
}
