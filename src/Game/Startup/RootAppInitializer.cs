/*
 * Assembles the whole start-up as one queue: the root tasks, then the tasks that enter the first
 * context. A context named in the start options is entered directly; otherwise nested branches ask
 * TutorialService how far the player has come. Every way in ends in WithAssets, which loads what
 * the context needs before switching to it. Failures end in a message to the player.
 */
namespace Zeph.Startup;

/// <summary>Runs the root list, then enters the context that the player's tutorials or the command line require.</summary>
public class RootAppInitializer(StartOptions options) : AppInitializationProcessor
{
    protected override TaskQueue InitializationTasks =>
        [Feature(AppInitializationTasks.RootTasks(new OnlineSession(options.Server), options.SkippedLessons)), FirstContextTasks];

    /// <summary>
    /// Only the default case looks at the player's progress. It does so inside Branch, whose
    /// condition receives the container, because TutorialService can be resolved only after the
    /// root tasks have registered it.
    /// </summary>
    protected TaskQueue FirstContextTasks => options.Context switch
    {
        FirstContext.Menu => LoadMenuTasks,
        FirstContext.Tutorial => FirstTutorialTasks,
        FirstContext.ClassicTutorial => LessonTasks(Scenes.Tutorial),
        FirstContext.FirstShip => LoadFirstShipTasks,
        FirstContext.Battle => LoadFirstBattleTasks,
        FirstContext.TeamBattle => WithAllAssets(new ForceTeamBattleTask(options)),
        FirstContext.TestDrive => WithAllAssets(new ForceTestDriveTask(options)),
        _ => [Branch(container => IsPastTheTutorials(Tutorials(container)), LoadMenuTasks, FirstTutorialCheckTasks)],
    };

    static TaskQueue FirstTutorialCheckTasks =>
        [Branch(container => Tutorials(container).CanStartFirstTutorial, FirstTutorialTasks, TutorialTasks)];

    /// <summary>
    /// The battle is the last resort: it is entered whenever neither earlier tutorial can start,
    /// without a further check.
    /// </summary>
    static TaskQueue TutorialTasks =>
        [Branch(container => Tutorials(container).CanStartStartShipTutorial, LoadFirstShipTasks, LoadFirstBattleTasks)];

    static TaskQueue LoadMenuTasks =>
        WithAllAssets(new SwitchContextImplementationTask(new MenuContext(), typeof(CleanSceneTransitionProcessor)));

    static TaskQueue FirstTutorialTasks => LessonTasks(Scenes.TutorialPW);

    static TaskQueue LoadFirstShipTasks =>
        WithFirstAssets(new SwitchContextImplementationTask(new StartShipContext(), typeof(FirstSceneTransitionProcessor)));

    static TaskQueue LoadFirstBattleTasks =>
        WithAllAssets(new ForceFirstBattleSwitchContextImplementationTask(typeof(ToForceGameTransitionProcessor)));

    protected override void PrepareTaskBeforeRun(Task task) => TaskPreparation.PrepareTask(task);

    /// <summary>
    /// A save that cannot be opened gets its own message; any other exception gets the general one.
    /// </summary>
    protected override void OnInitializationFailed(Task task, Exception exception)
    {
        if (exception is TamberLib.State.SaveSystem.SaveException failure)
            SaveMessages.CannotOpen(failure);
        else
            Failures.CannotStart(exception);
    }

    static TaskQueue LessonTasks(Scenes scene) =>
        WithFirstAssets(new SwitchContextImplementationTask(new FirstTutorialContext(scene), typeof(FirstSceneTransitionProcessor)));

    static TutorialService Tutorials(Container container) => container.Require<TutorialService>();

    /// <summary>
    /// Both conditions are needed. With the ship tutorial complete but the first battle still open
    /// this is false, and if neither earlier tutorial can start, the branches lead to that battle.
    /// </summary>
    static bool IsPastTheTutorials(TutorialService tutorials) =>
        tutorials.IsTutorialComplete(TutorialModule.StartShipTutorialId) && !tutorials.CanStartFirstBattleTutorial;

    static TaskQueue WithAllAssets(Task enter) => WithAssets(new LoadAllNecessaryAssetsTask(showWindow: true), enter);

    /// <summary>
    /// Fetches the assets for choosing a ship instead of all necessary ones, for the lessons and
    /// the first ship.
    /// </summary>
    static TaskQueue WithFirstAssets(Task enter) => WithAssets(new LoadSelectShipAssetsTask(showWindow: true), enter);

    /// <summary>
    /// The order is fixed: the manifest must be there before assets are fetched, the shaders come
    /// from the fetched bundles, and the context is entered last, when both are ready.
    /// </summary>
    static TaskQueue WithAssets(Task fetch, Task enter) =>
        [new WaitForAssetBundleManifestTask(), fetch, new WarpUpShadersFromBundle(), enter];
}
