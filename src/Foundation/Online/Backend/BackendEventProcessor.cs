using Quill.Services;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Formatting;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using TamberLib.UI.Library;
using Vantor.Interface;
using Zeph.Signals;
using Zeph.UI.Parts;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Online.Backend;

/// <summary>
/// Shows the player problems with the backend. The first fatal one freezes the queue and opens a window that stays; a lost connection only
/// opens a notice while the queue keeps trying.
/// </summary>
public sealed class BackendEventProcessor : ILoadableService
{
    const double ConnectionProblemInterval = 5;
    const string Keys = "Global/Backend/";

    /// <summary>
    /// Shortly before a maintenance the backend is asked again, since the maintenance may have been cancelled since its last response.
    /// </summary>
    static readonly TimeSpan _LastQuestion = TimeSpan.FromSeconds(10);

    /// <summary>A battle may be under way.</summary>
    static readonly WindowParameters _Interruption = WindowsParameters.DefaultCritical with { OpensUnasked = true };

    [Dependency] readonly RequestQueue _RequestQueue = null!;
    [Dependency] readonly NetworkState _NetworkState = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly Config _Config = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Gui _Gui = null!;

    DateTime? _MaintenanceBegin, _AskedAbout;
    string? _ConnectionProblemWindowId;
    double _ConnectionProblemTime = double.NegativeInfinity;
    bool _ConnectionLost, _IsPlayingOn, _IsInBattle, _HasNewDefinitions;

    /// <summary>The player can only close or restart the game.</summary>
    public event Action? GameStopped;

    public bool CriticalError { get; private set; }

    public bool ConnectionProblemWindowOpened => _ConnectionProblemWindowId is not null;

    /// <summary>False where another window already reports the lost connection.</summary>
    public bool AllowDisconnectWindow
    {
        get;
        set
        {
            field = value;
            RefreshConnectionNotice();
        }
    } = true;

    public TimeSpan? TimeToMaintenance => _MaintenanceBegin - _SharedTime.Now;

    public void Load()
    {
        _RequestQueue.OnFailed += (response, failure) => StopGame(() => ShowRefusal(response, failure));
        _RequestQueue.OnDefUpdate += _ =>
        {
            _HasNewDefinitions = true;
            TellOfNewDefinitions();
        };
        _SignalBus.Subscribe<SetRoomDataSignal>(_ => _IsInBattle = true, this);
        _SignalBus.Subscribe<SceneLoadEndSignal>(_ =>
        {
            _IsInBattle = false;
            TellOfNewDefinitions();
        }, this);
        _RequestQueue.OnConnectionProblem += _ => ShowConnectionProblem();
        _RequestQueue.OnConnectionWarning += _ => TellOfPlayingOn(true);
        _RequestQueue.OnComplete += (response, _) => OnConnectionRestored(response);
        _NetworkState.OnOnline += () => TellOfPlayingOn(false);
    }

    void StopGame(Action showReason)
    {
        if (CriticalError)
            return;
        CriticalError = true;
        _RequestQueue.Freeze();
        CloseConnectionProblemMessage();
        showReason();
        GameStopped?.Invoke();
    }

    /// <summary>A battle can be finished with the definitions it began with.</summary>
    void TellOfNewDefinitions()
    {
        if (_HasNewDefinitions && !_IsInBattle)
            StopGame(() => OfferRestart("DefinitionsUpdated"));
    }

    void ShowRefusal(Response response, Exception failure)
    {
        switch (response.ResponseCode)
        {
            case ResponseCode.HASH_CHECK_FAILED:
                OfferRestart("HashCheckMismatch");
                break;
            case ResponseCode.SERVER_MAINTENANCE:
                ShowMaintenance();
                break;
            case ResponseCode.WRONG_CLIENT_VERSION:
                ShowOldVersionDialog();
                break;
            case ResponseCode.LOST_COMMANDS or ResponseCode.WRONG_SESSION:
                _UIWindowsService.ScheduleWindowOpening(typeof(SessionDublicateWindow), _Interruption, setupData: null);
                break;
            case ResponseCode.BANNED:
                ShowBox("SystemUserBannedCaption", string.IsNullOrEmpty(response.DebugInfo)
                    ? _Localization.Get("SystemUserBannedNoReasonDesc")
                    : _Localization.Format("SystemUserBannedDesc", Markup.Escape(response.DebugInfo)));
                break;
            default:
                ShowBox("SystemServerErrorProcessingRequest", _Localization.Format(Keys + "Refused", Markup.Escape(failure.Message)));
                break;
        }
    }

    void ShowBox(string captionKey, string description) => GenericMessageBoxScreen.Show(new GenericMessageBoxDef
    {
        Caption = _Localization.Get(captionKey),
        Description = description,
        Icon = "warning",
        ButtonALabel = _Localization.Get("Save/Quit"),
        ButtonAAction = App.Current.Quit,
        AutoHide = false,
        ShowIdentity = true,
    });

    /// <summary>For a problem that disappears at the next start. As after a maintenance, the player reads that nothing is lost.</summary>
    void OfferRestart(string trouble) =>
        ShowCriticalErrorWindow(trouble, advice: "Maintenance", _Localization.Get("Save/Restart"), App.Current.Restart);

    /// <summary>For a problem with which a new start would only lead back to this window.</summary>
    void OfferToClose(string trouble) =>
        ShowCriticalErrorWindow(trouble, advice: trouble, _Localization.Get(CloseText), App.Current.Quit);

    /// <param name="advice">The text whose description is shown.</param>
    void ShowCriticalErrorWindow(string trouble, string advice, string button, Action onClick)
    {
        var setup = new ForceWarningWindow.SetupData(
            _Localization.Get(CriticalErrorText), Text($"{trouble}/Main"), Text($"{advice}/Description"), ButtonType.Red, button,
            CloseWindow: false, ButtonAction: onClick);
        _UIWindowsService.ScheduleWindowOpening(typeof(ForceWarningWindow), _Interruption, setup);
    }

    void ShowMaintenance() => OfferToClose("Maintenance");

    void ShowOldVersionDialog()
    {
        if (_Config.DownloadPage.Length == 0)
        {
            OfferToClose("WrongVersion");
            return;
        }

        var setup = new NewVersionGameWindow.SetupData(Text("Download"), _Config.DownloadPage);
        _UIWindowsService.ScheduleWindowOpening(typeof(NewVersionGameWindow), _Interruption, setup);
    }

    void OnConnectionRestored(Response response)
    {
        CloseConnectionProblemMessage();
        bool wasPlanned = _MaintenanceBegin is not null;
        _MaintenanceBegin = response.MaintenanceTimestamp > 0 ? new DateTime(response.MaintenanceTimestamp, DateTimeKind.Utc) : null;
        if (_MaintenanceBegin is null && wasPlanned)
            EndCountdown();
        else if (_MaintenanceBegin is not null && !wasPlanned)
            App.Current.Frame += CountDownToMaintenance;
    }

    void CountDownToMaintenance()
    {
        if (TimeToMaintenance is { Ticks: > 0 } left && !CriticalError)
        {
            var line = _Gui.Get<GenericStatusMessage>() ?? _Gui.Show<GenericStatusMessage>(GuiScreenType.ConnectionStatusOverlay);
            line?.Message = _Localization.Format("SystemMaintenanceBeginsIn", FormatTime.Format(left));
            if (left < _LastQuestion && _AskedAbout != _MaintenanceBegin)
            {
                _AskedAbout = _MaintenanceBegin;
                _SharedTime.RequestSync();
            }
            return;
        }

        // The computer has slept through that moment, and the maintenance may be over.
        if (_AskedAbout != _MaintenanceBegin && !CriticalError)
        {
            _Gui.Close<GenericStatusMessage>();
            _SharedTime.RequestSync();
            return;
        }

        EndCountdown();
        StopGame(ShowMaintenance);
    }

    void EndCountdown()
    {
        App.Current.Frame -= CountDownToMaintenance;
        _Gui.Close<GenericStatusMessage>();
    }

    void TellOfPlayingOn(bool isPlayingOn)
    {
        if (_IsPlayingOn == isPlayingOn)
            return;
        _IsPlayingOn = isPlayingOn;
        _SignalBus.FireSignal(new BackendConnectionChangedSignal(Text(isPlayingOn ? "PlayingOn" : "Restored")));
    }

    void ShowConnectionProblem()
    {
        if (Clock.Current.RealTime - _ConnectionProblemTime < ConnectionProblemInterval)
            return;
        _ConnectionLost = true;
        RefreshConnectionNotice();
    }

    void CloseConnectionProblemMessage()
    {
        _ConnectionLost = false;
        RefreshConnectionNotice();
    }

    void RefreshConnectionNotice()
    {
        if (!AllowDisconnectWindow || !_ConnectionLost)
        {
            _UIWindowsService.CloseWindow(_ConnectionProblemWindowId);
            _ConnectionProblemWindowId = null;
        }
        else if (!ConnectionProblemWindowOpened)
        {
            _ConnectionProblemTime = Clock.Current.RealTime;

            // A game that was packed for a server joins it without the switch.
            bool hasSwitch = App.Current.Options.CommandLine.Has("--server");
            var notice = new DialogWindow.SetupData(
                Text("Disconnect/Title"), _Localization.Format(Keys + "Disconnect/Main", _Session.Server),
                Text(hasSwitch ? "Disconnect/DescriptionWithSwitch" : "Disconnect/Description"), DialogWindow.IconType.Alert,
                CancelText: Text("Disconnect/Reconnect"), OkText: _Localization.Get("Save/Quit"), OkButtonType: ButtonType.Red)
            {
                IgnoreChangeUIPanel = true,
            };
            _ConnectionProblemWindowId =
                _UIWindowsService.ScheduleWindowOpening<DialogWindow, DialogWindow.WindowResult, DialogWindow.SetupData>(
                    _Interruption, notice, OnNoticeClosed);
        }
    }

    /// <summary>A full-screen game has no other control to close it.</summary>
    void OnNoticeClosed(DialogWindow.WindowResult answer)
    {
        _ConnectionProblemWindowId = null;
        if (answer == DialogWindow.WindowResult.Ok)
            App.Current.Quit();
    }

    string Text(string key) => _Localization.Get(Keys + key);
}
