using System.Collections;

namespace Zeph.Contexts;

/// <summary>Tells the analytics which ship the match was requested with.</summary>
public sealed class SentMatchRequestSignalTask : AutoCompletedTask
{
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        if (_ShipService.CurrentShipTemplateId is not { Length: > 0 } ship)
            return;
        int battles = _Container.Require<ZephPlayerInfoModule>().BattlesCount;
        _SignalBus.FireSignal(new AnalyticsMatchRequestedSignal(battles, ship, (int)_RankService.GetRank(ship, tryFromItem: true)));
    }
}

/// <summary>Waits until the room has said at which id this client's message numbers continue.</summary>
public sealed class WaitPlayerCommandSynchronizeTask(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly ClientMessagePreprocessor _ClientMessagePreprocessor = null!;

    protected override void RunTimeoutTask()
    {
        if (_ClientMessagePreprocessor.AllocatedIdInitialized)
            OnComplete(this);
        else
            _ClientMessagePreprocessor.OnInitializeAllocatedId += Initialized;
    }

    protected override void TaskFailedByTimeout() => _ClientMessagePreprocessor.OnInitializeAllocatedId -= Initialized;

    void Initialized()
    {
        _ClientMessagePreprocessor.OnInitializeAllocatedId -= Initialized;
        OnComplete(this);
    }
}

/// <summary>Tells the room that this client is ready.</summary>
public sealed class SendGameLoadedMessageTask : AutoCompletedTask
{
    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;

    protected override void AutoCompletedRun() =>
        _MessageSender.SendMessage(new PlayerLoaded { PlayerId = _AccountInfoService.PlayerId }, reliable: true);
}

/// <summary>Announces that the map has loaded, so that ships may be spawned.</summary>
public sealed class CheckLoadGameSceneTask : SendSignalTask<LoadGameSceneSignal>;

/// <summary>
/// After a quick loading, leaves the player time to read who fights. The countdown runs meanwhile, so that nobody's battle starts later, and
/// whoever comes back into a running one does not wait.
/// </summary>
public sealed class WaitForReaderTask : FiberTask
{
    static readonly TimeSpan _ReadingTime = TimeSpan.FromSeconds(2.5);

    [Dependency] readonly GameStateService _GameStateService = null!;

    protected override IEnumerator RoutineTask()
    {
        // A steady run must not depend on how long the machine has taken to load.
        var app = App.Current;
        if (app.IsSteady || app.Stage.Find<LastingPage>() is not { IsAboveCover: true } page)
            yield break;
        while (page.TimeShown < _ReadingTime && _GameStateService.CurrentGameState is not (GameState.InProgress or GameState.Finished))
            yield return Wait.NextFrame;
    }
}
