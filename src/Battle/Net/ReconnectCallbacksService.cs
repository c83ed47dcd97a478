using Quill.Net;
using Quill.Services;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Remote.Backend;
using Zeph.Contexts;
using Zeph.Online;
using Zeph.Online.Backend;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants;

namespace Zeph.Net;

/// <summary>
/// Shows a window while the connection is being restored. Its button leads to the port, from which the player can come back unless their
/// ship is lost. Once the match has ended, the result is all there is to see, and needs no connection. A game that the backend has stopped
/// leaves its ship to the others at once: if the account was opened in another game, the two would throw each other out of the room for ever.
/// </summary>
public sealed class ReconnectCallbacksService : ILoadableService, IUnloadableService
{
    /// <summary>A banned player is disconnected too, and should read the backend's reason before anything else.</summary>
    const double SecondsForAReason = 1;

    const string BattleIsGoneKey = "Global/Photon/BattleIsGone", WatchAgainKey = "Global/YouCanWatchAgain";

    [Dependency] readonly PhotonVantorClient _PhotonVantorClient = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly ConnectionObserverService _ConnectionObserverService = null!;
    [Dependency] readonly BackendEventProcessor _Backend = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;

    IDisposable? _Notice;
    string? _ConnectionProblemWindowId;

    public bool ConnectionProblemWindowOpened => _ConnectionProblemWindowId is not null;

    /// <summary>The player has left by the window; a battle that still loads has to end its list first.</summary>
    public bool HasGivenUp { get; private set; }

    /// <summary>Null while the battle still loads.</summary>
    ILeaversResult? LeaversResult => _Container.Resolve<ILeaversResult>();

    public void Load()
    {
        _PhotonVantorClient.OnBadConnectionStatusUpdate += TellOfSilence;
        _PhotonVantorClient.OnReconnectStarted += AskForTheReason;
        _PhotonVantorClient.OnReconnected += CloseDisconnectWindow;
        _PhotonVantorClient.OnRejoinFailed += ShowBattleIsGone;
        _Backend.GameStopped += LeaveForGood;
        _SignalBus.Subscribe<GameEndSignal>(_ => Unload(), this);
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        _PhotonVantorClient.OnBadConnectionStatusUpdate -= TellOfSilence;
        _PhotonVantorClient.OnReconnectStarted -= AskForTheReason;
        _PhotonVantorClient.OnReconnected -= CloseDisconnectWindow;
        _PhotonVantorClient.OnRejoinFailed -= ShowBattleIsGone;
        _Backend.GameStopped -= LeaveForGood;
        CloseDisconnectWindow();
    }

    void LeaveForGood()
    {
        CloseDisconnectWindow();
        _PhotonVantorClient.Disconnect();
    }

    /// <summary>Comes seconds before the connection is given up, so that the player knows why their shots have no effect.</summary>
    void TellOfSilence(bool isSilent)
    {
        const string Notice = SharedStringKeys.PhotonConnectionProblemDescription;
        if (isSilent && !_PhotonVantorClient.ReconnectInProgress)
            _SignalBus.FireSignal(new BackendConnectionChangedSignal(_Localization.Get(Notice)));
    }

    void AskForTheReason()
    {
        _SharedTime.RequestSync();
        _Notice?.Dispose();
        _Notice = Clock.Current.After(SecondsForAReason, ShowDisconnectWindow);
    }

    void ShowDisconnectWindow()
    {
        if (ConnectionProblemWindowOpened)
            return;
        _ConnectionObserverService.SendConnectionProblemInBattle();
        ShowErrorPopUpWindow(LeaversResult?.IsSettled == true ? WatchAgainKey : SharedStringKeys.YouWillReturnedToMenu);
    }

    void ShowBattleIsGone()
    {
        _SignalBus.FireSignal(new ClearRoomDataSignal());
        CloseDisconnectWindow();
        ShowErrorPopUpWindow(BattleIsGoneKey);
    }

    void ShowErrorPopUpWindow(string descriptionKey)
    {
        var notice = new ForceWarningWindow.SetupData(
            _Localization.Get(SharedStringKeys.PhotonConnectionProblemDescription), _Localization.Get(SharedStringKeys.ReconnectTitle),
            _Localization.Get(descriptionKey), ButtonType.Blue, _Localization.Get(SharedStringKeys.LeaveButton));
        _ConnectionProblemWindowId = _UIWindowsService
            .ScheduleWindowOpening<ForceWarningWindow, ForceWarningWindow.WindowResult, ForceWarningWindow.SetupData>(
                WindowsParameters.DefaultCritical with { OpensUnasked = true }, notice, _ => OnWindowClosed());
    }

    void OnWindowClosed()
    {
        if (!ConnectionProblemWindowOpened)
            return;
        _ConnectionProblemWindowId = null;
        if (LeaversResult?.TryShowToLeaver() == true)
            return;
        HasGivenUp = true;
        _SwitchContextService.ReturnToPort();
    }

    void CloseDisconnectWindow()
    {
        _Notice?.Dispose();
        string? window = _ConnectionProblemWindowId;
        _ConnectionProblemWindowId = null;
        _UIWindowsService.CloseWindow(window);
    }
}
