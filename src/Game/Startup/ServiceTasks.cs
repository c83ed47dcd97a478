using System.Collections;

namespace Zeph.Startup;

/// <summary>Calls a method of a service that is already registered.</summary>
public sealed class GenericServiceTask<TService>(Action<TService> action) : AutoCompletedTask where TService : class
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() => action(_Container.Require<TService>());
}

/// <summary>Updates the loading screen's status and waits a frame, so that it is visible.</summary>
public sealed class SetLoadingStatusTask(string statusId) : FiberTask
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    public override string ToString() => $"{base.ToString()} {statusId}";

    protected override IEnumerator RoutineTask()
    {
        _SignalBus.FireSignal(new LoadingStatusSignal(statusId));
        yield return null;
    }
}

/// <summary>Goes to a screen; the back key returns to the one before.</summary>
public sealed class SetUIStateTask<TState> : AutoCompletedTask where TState : UIState
{
    [Dependency] readonly UIPanelService _UIService = null!;

    protected override void AutoCompletedRun() => _UIService.SwitchToState<TState>(needSaveHistory: true);
}

/// <summary>Registers the marker service, which needs its mode before it is injected.</summary>
public sealed class RegisterAndLoadMarkerService(UpdateMode mode) : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() => _Container.RegisterAndLoadService(new MarkerService(mode));
}

/// <summary>Tells the stats service where the records of some item types are.</summary>
public sealed class RegisterStatConfigPathGenerator<TGenerator>(params StatItemType[] types) : AutoCompletedTask
    where TGenerator : PathGeneratorBase<ConfigDescriptor<StatItemType, StatConfigDescriptorData>>, new()
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly StatsService _StatsService = null!;

    protected override void AutoCompletedRun()
    {
        var generator = new TGenerator();
        _Container.Inject(generator);
        foreach (var type in types)
            _StatsService.RegisterPathGenerator(generator, type);
    }
}
