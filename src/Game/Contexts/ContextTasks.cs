using System.Collections;

namespace Zeph.Contexts;

/// <summary>Stores which kind of context is current.</summary>
public sealed class SetGameContextInfoTask(GameContextType newContext) : AutoCompletedTask
{
    [Dependency] readonly GameContextInfoService _GameContextInfoService = null!;

    protected override void AutoCompletedRun() => _GameContextInfoService.SetMode(newContext);
}

/// <summary>Enters the first context. No unload list has prepared a transition for it, so this task does.</summary>
public abstract class EnterFirstContextTask(Type processorType) : FiberTask
{
    [Dependency] protected readonly SwitchContextService SwitchContextService = null!;
    [Dependency] protected readonly SceneTransitionService SceneTransitionService = null!;

    protected Type ProcessorType => processorType;

    protected override IEnumerator RoutineTask()
    {
        SwitchContextService.SetTransitionProcessor(processorType);
        yield return SceneTransitionService.PrepareSceneTransition();
        StartSwitch();
    }

    protected abstract void StartSwitch();
}

/// <summary>Starts the switch into a context and completes while that is still loading.</summary>
public sealed class SwitchContextImplementationTask(CompositionRootContext context, Type processorType)
    : EnterFirstContextTask(processorType)
{
    protected override void StartSwitch() => SwitchContextService.SwitchContext(context, ProcessorType);
}

/// <summary>Starts a new player's first real battle.</summary>
public sealed class ForceFirstBattleSwitchContextImplementationTask(Type processorType) : EnterFirstContextTask(processorType)
{
    [Dependency] readonly GameStartService _GameStartService = null!;

    protected override void StartSwitch() => _GameStartService.StartFirstGame();
}

/// <summary>Starts a test drive without going through the port.</summary>
public sealed class ForceTestDriveTask(StartOptions options) : EnterFirstContextTask(typeof(FadeSceneTransitionProcessor))
{
    [Dependency] readonly TestDriveService _TestDriveService = null!;

    protected override void StartSwitch() =>
        _TestDriveService.StartTestDrive(ShipRoster.Require(options.Ship ?? ShipRoster.FirstId).Id, options.Weather);
}

/// <summary>Starts a battle against bots without going through the port.</summary>
public sealed class ForceTeamBattleTask(StartOptions options) : EnterFirstContextTask(typeof(FadeSceneTransitionProcessor))
{
    [Dependency] readonly GameStartService _GameStartService = null!;

    protected override void StartSwitch() => _GameStartService.StartGame(new GameStartParameters
    {
        GameModeIndex = GameMode.TestGameMode,
        GameWithBots = options.Server is null,
        PreferredTeam = GameStartParameters.AnyTeam,
        Scene = options.Map ?? default,
        ForceScene = options.Map is not null,
        Ship = options.Ship is { } ship ? ShipRoster.Require(ship).Id : null,
        Weather = options.Weather,
        Autopilot = options.Autopilot,
        DebugParameters = options.Debug,
    });
}
