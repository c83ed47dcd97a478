using Quill.Net;
using Quill.Services;
using Quill.UI.Windows;
using TamberLib.Localization;
using VantorDI;
using Zeph.Analytics;
using Zeph.Contexts;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants;

namespace Zeph.Net;

/// <summary>Shows a window while the connection is being restored. Its button gives up and leads to the port.</summary>
public sealed class ReconnectCallbacksService : ILoadableService, IUnloadableService
{
    const float SecondsToLetGoOfTheTrigger = 1.5f;
    const string BattleIsGoneKey = "Global/Photon/BattleIsGone";

    [Dependency] readonly PhotonVantorClient _PhotonVantorClient = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly ConnectionObserverService _ConnectionObserverService = null!;

    string? _ConnectionProblemWindowId;

    public bool ConnectionProblemWindowOpened => _ConnectionProblemWindowId is not null;

    /// <summary>The player has left by the window; a battle that still loads has to end its list first.</summary>
    public bool HasGivenUp { get; private set; }

    public void Load()
    {
        _PhotonVantorClient.OnReconnectStarted += ShowDisconnectWindow;
        _PhotonVantorClient.OnReconnected += CloseDisconnectWindow;
        _PhotonVantorClient.OnRejoinFailed += ShowBattleIsGone;
    }

    public void Unload()
    {
        _PhotonVantorClient.OnReconnectStarted -= ShowDisconnectWindow;
        _PhotonVantorClient.OnReconnected -= CloseDisconnectWindow;
        _PhotonVantorClient.OnRejoinFailed -= ShowBattleIsGone;
        CloseDisconnectWindow();
    }

    void ShowDisconnectWindow()
    {
        if (ConnectionProblemWindowOpened)
            return;
        _ConnectionObserverService.SendConnectionProblemInBattle();
        ShowErrorPopUpWindow(SharedStringKeys.YouWillReturnedToMenu);
    }

    void ShowBattleIsGone()
    {
        CloseDisconnectWindow();
        ShowErrorPopUpWindow(BattleIsGoneKey);
    }

    void ShowErrorPopUpWindow(string descriptionKey)
    {
        var notice = new ForceWarningWindow.SetupData(
            _Localization.Get(SharedStringKeys.PhotonConnectionProblemDescription), _Localization.Get(SharedStringKeys.ReconnectTitle),
            _Localization.Get(descriptionKey), ButtonType.Blue, _Localization.Get(SharedStringKeys.LeaveButton))
        {
            DeafSeconds = SecondsToLetGoOfTheTrigger,
        };
        _ConnectionProblemWindowId = _UIWindowsService
            .ScheduleWindowOpening<ForceWarningWindow, ForceWarningWindow.WindowResult, ForceWarningWindow.SetupData>(
                WindowsParameters.DefaultCritical, notice, _ => OnWindowClosed());
    }

    void OnWindowClosed()
    {
        if (!ConnectionProblemWindowOpened)
            return;
        _ConnectionProblemWindowId = null;
        HasGivenUp = true;
        _SwitchContextService.ReturnToPort();
    }

    void CloseDisconnectWindow()
    {
        string? window = _ConnectionProblemWindowId;
        _ConnectionProblemWindowId = null;
        _UIWindowsService.CloseWindow(window);
    }
}
