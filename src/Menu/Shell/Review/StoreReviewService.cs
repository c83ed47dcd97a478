/*
 * Leads a player from a won battle to a rating in the store. Once the menu has loaded, Prepare
 * fetches the store's review flow, checks the conditions and files a request for the star window
 * at the menu's gate, where TryCountShowing can still refuse it. OnRated records the answer and
 * asks for the next window: the invitation after five stars, otherwise the thanks. If the player
 * accepts, OnConfirmed launches the store's dialog with the flow kept since Prepare. Both routines
 * run in _Talk, so Unload has one thing to stop.
 */
using System.Collections;
using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using Zeph.Contexts;
using Zeph.UI.Windows;

namespace Zeph.Shell.Review;

/// <summary>Asks for a rating, rarely, and only after a won battle. Does nothing on a device without a store to rate in.</summary>
public sealed class StoreReviewService : ILoadableService, IUnloadableService
{
    public const string ShowedCountKey = "ShowedCountKey";
    public const int MaxShowedCount = 3;

    const int MinBattles = 3;

    [Dependency] readonly UIWindowGatesService _UIWindowGatesService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ZephPlayerInfoModule _ZephPlayerInfoModule = null!;
    [Dependency] readonly ReviewModule _ReviewModule = null!;
    [Dependency] readonly BattlesInfoService _BattlesInfoService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IStorage _Storage = null!;

    /// <summary>
    /// Null until the store has prepared a flow. It is kept because the player agrees to use it
    /// only two windows later.
    /// </summary>
    string? _PlayReviewInfo;
    Routine? _Talk;

    static WindowParameters Gated => WindowsParameters.Default with { Cache = true, Gate = 1 };

    int ShowedCount => _Storage.LoadData(ShowedCountKey, 0);

    public void Load() => _SignalBus.Subscribe<MenuLoadTriggerSignal>(_ => _VantorEventProvider.StartFiberSafe(Prepare(), ref _Talk), this);

    public void Unload() => _Talk?.Stop();

    /// <summary>
    /// A win is not enough: a player with 2 battles in all is passed over, and so is one with 50
    /// who has not fought in this session. The review module has its own say about the time.
    /// </summary>
    public bool CheckReviewWindowOpenConditions() =>
        _ZephPlayerInfoModule.BattlesCount >= MinBattles
        && _BattlesInfoService is { BattlesPerSession: > 0, LastBattleHasWon: true }
        && _ReviewModule.CheckAvailability(_SharedTime.Now);

    IEnumerator Prepare()
    {
        var request = App.Current.Device.Reviews.RequestFlow();
        yield return Wait.Until(() => request.IsDone);
        // Without a flow there is nothing to launch later, so the player is not asked at all.
        if (request.Error is { } error)
        {
            Log.Error("The store has refused to prepare a rating", error);
            yield break;
        }

        _PlayReviewInfo = request.Result;
        // Counts of 0, 1 and 2 pass and 3 does not, so the window is shown at most three times.
        // The count rises in TryCountShowing, not here, as a request may still be refused.
        if (_PlayReviewInfo is not null && CheckReviewWindowOpenConditions() && ShowedCount < MaxShowedCount)
            Request(typeof(RateWindow), Gated, result => OnRated((RateWindow.ResultData)result!), TryCountShowing);
    }

    /// <summary>Leaves players alone who have just had to close another window.</summary>
    bool TryCountShowing(UIWindowGate gate)
    {
        // Comes before the counting, so a refused request does not use up one of the three
        // showings.
        if (gate.ShownWindowsCount > 0)
            return false;
        SharedLogicCommand.ReviewModule.TryOpenReviewRequest();
        _Storage.SaveData(ShowedCountKey, ShowedCount + 1);
        return true;
    }

    void OnRated(RateWindow.ResultData answer)
    {
        // Stands before the return below, because the "never" button closes the window as a
        // cancel.
        if (answer.NeverShowAgain)
            SharedLogicCommand.ReviewModule.ForceSuspendRequests();
        if (answer.Result != RateWindow.WindowResult.Submitted)
            return;

        SharedLogicCommand.ReviewModule.SetReviewRating(answer.Rating);
        _SignalBus.FireSignal(new AppRatedSignal(answer.Rating));
        // Four stars lead straight to the thanks. Five lead to the invitation, and the thanks wait
        // until the store's dialog is done.
        if (answer.Rating == StarController.MaxStars)
            Request(typeof(RateConfirmWindow), Gated with { Cache = false }, OnConfirmed);
        else
            Request(typeof(RateThanksWindow), Gated, _ => { });
    }

    void OnConfirmed(object? result)
    {
        _UIWindowGatesService.ClearGate(Gates.MenuLoadedGate);
        // Declining ends the talk here, without the thanks.
        if (result is RateConfirmWindow.WindowResult.Ok && _PlayReviewInfo is { } flow)
            _VantorEventProvider.StartFiberSafe(RateInStore(flow), ref _Talk);
    }

    IEnumerator RateInStore(string flow)
    {
        var dialog = App.Current.Device.Reviews.Launch(flow);
        yield return Wait.Until(() => dialog.IsDone);
        // An error is only logged, and the player is thanked all the same.
        if (dialog.Error is { } error)
            Log.Error("The store's rating dialog has failed", error);
        _UIWindowsService.ScheduleWindowOpening(typeof(RateThanksWindow), WindowsParameters.Default with { Cache = true }, setupData: null);
    }

    /// <summary>
    /// A request without a condition of its own is let through.
    /// </summary>
    void Request(Type window, WindowParameters parameters, Action<object?> onResult, Func<UIWindowGate, bool>? condition = null) =>
        _UIWindowGatesService.RegisterWindowRequest(
            Gates.MenuLoadedGate, new(window, condition ?? (_ => true), parameters, null, onResult));
}
