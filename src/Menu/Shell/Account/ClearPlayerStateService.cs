using Quill.Services;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.State.Commands;
using Zeph.Social.Announcements;
using Zeph.UI.Windows;
using Deleted = Zeph.Localization.Constants.ConfirmAccountDeletedWindow;
using Deletion = Zeph.Localization.Constants.ConfirmAccountDeletionWindowKeys;

namespace Zeph.Shell.Account;

/// <summary>Deletes the account after two confirmations: after a restart, the same player continues with the state of a new one.</summary>
public sealed class ClearPlayerStateService : IUnloadableService
{
    const float SecondsToThink = 5;
    const double SecondsBeforeQuit = 1.5;

    /// <summary>Limits the wait for a server that may not respond.</summary>
    const int MaxWaits = 8;

    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly CommandProcessor _CommandProcessor = null!;
    [Dependency] readonly UnreadLetters _UnreadLetters = null!;

    string? _FirstWindowId, _SecondaryWindowId;
    IDisposable? _AppQuit;

    public void ClearPlayerStates() => _FirstWindowId = _UIWindowsService
        .ScheduleWindowOpening<AccountDeletionWindow, AccountDeletionWindow.WindowResult, AccountDeletionWindow.SetupData>(
            WindowsParameters.Default with { Cache = true }, new AccountDeletionWindow.SetupData(SecondsToThink), OnFirstAnswer);

    public void Unload()
    {
        _UIWindowsService.CloseWindow(_FirstWindowId);
        _UIWindowsService.CloseWindow(_SecondaryWindowId);
    }

    void OnFirstAnswer(AccountDeletionWindow.WindowResult answer)
    {
        if (answer != AccountDeletionWindow.WindowResult.Ok)
            return;

        var question = new DialogWindow.SetupData(
            Text(Deletion.Title), Text(Deletion.ConfirmAccountDeletionMain), Text(Deletion.ConfirmAccountDeletionDescription),
            CancelText: Text(Deletion.DoNotDelete), OkText: Text(Deletion.Delete), OkButtonType: ButtonType.Red);
        _SecondaryWindowId = _UIWindowsService.ScheduleWindowOpening<DialogWindow, DialogWindow.WindowResult, DialogWindow.SetupData>(
            WindowsParameters.Default with { Cache = true }, question, OnSecondAnswer);
    }

    void OnSecondAnswer(DialogWindow.WindowResult answer)
    {
        if (answer != DialogWindow.WindowResult.Ok)
            return;

        SharedLogicCommand.ClearPlayerStatesModule.ClearPlayerStates();
        _CommandProcessor.IsClosed = true;
        _UnreadLetters.Clear();
        var notice = new ForceWarningWindow.SetupData(
            Text(Deleted.Title), Text(Deleted.ConfirmAccountDeletedMain), Text(Deleted.ConfirmAccountDeletedDescription), ButtonType.Blue,
            Text(Deleted.Exit), CloseWindow: false, ButtonAction: () => _AppQuit ??= QuitSoon(MaxWaits));
        _UIWindowsService.ScheduleWindowOpening<ForceWarningWindow, ForceWarningWindow.WindowResult, ForceWarningWindow.SetupData>(
            WindowsParameters.DefaultCritical, notice);
    }

    /// <summary>Commands that the backend has not accepted by then stay in this device's log, and are sent at the next start.</summary>
    IDisposable QuitSoon(int waits) => Clock.Current.After(SecondsBeforeQuit, () =>
    {
        if (_CommandProcessor.IsEverythingKept || waits == 1)
            App.Current.Quit();
        else
            _AppQuit = QuitSoon(waits - 1);
    });

    string Text(string key) => _Localization.Get(key);
}
