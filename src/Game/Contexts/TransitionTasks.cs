using System.Collections;

namespace Zeph.Contexts;

/// <summary>Sets the kind of the next transition.</summary>
public sealed class SetTransitionTask(Type processorType) : AutoCompletedTask
{
    [Dependency] readonly SwitchContextService _SwitchContextService = null!;

    protected override void AutoCompletedRun() => _SwitchContextService.SetTransitionProcessor(processorType);
}

/// <summary>The first step of a transition: covers the old scene.</summary>
public sealed class StartTransitionTask : FiberTask
{
    [Dependency] readonly SceneTransitionService _SceneTransitionService = null!;

    protected override IEnumerator RoutineTask() => _SceneTransitionService.PrepareSceneTransition();
}

/// <summary>The second step of a transition: loads the new scene.</summary>
public class LoadSceneTask(Scenes targetScene) : FiberTask
{
    [Dependency] protected readonly SceneTransitionService SceneTransitionService = null!;
    [Dependency] protected readonly SceneManagementServiceImplementation SceneManager = null!;
    [Dependency] protected readonly SceneObjectHierarchyService SceneObjectHierarchyService = null!;

    protected virtual Scenes TargetScene => targetScene;

    public override string ToString() => $"{base.ToString()} {targetScene}";

    protected override IEnumerator RoutineTask()
    {
        string name = TargetScene.ToString();
        bool loaded = false;
        yield return SceneTransitionService.StartSceneTransition(name, success => loaded = success);
        if (!loaded)
            throw new PlainException($"error on loading {name}\n{SceneManager.LastError?.Message}", SceneManager.LastError);
        yield return null;
        SceneObjectHierarchyService.CleanSceneRoot();
    }
}

/// <summary>Loads the map that the matchmaker has named, unless the one asked for is forced or no match has been made.</summary>
public sealed class LoadBattleSceneTask(Scenes targetScene) : LoadSceneTask(targetScene)
{
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    protected override Scenes TargetScene => _MatchmakerMatchInfo.Map switch
    {
        _ when _GameStartParameters.ForceScene => base.TargetScene,
        null or "" => base.TargetScene,
        var map when GameStartService.GameMaps.Contains(map) => Enum.Parse<Scenes>(map),
        var map => throw new PlainException($"The match is on '{map}', which is not a map of this game."),
    };
}

/// <summary>The last step of a transition: drops the old scene and uncovers the new one.</summary>
public sealed class FinishSceneTransitionTask : FiberTask
{
    [Dependency] readonly SceneTransitionService _SceneTransitionService = null!;

    protected override IEnumerator RoutineTask() => _SceneTransitionService.FinishSceneTransition();
}
