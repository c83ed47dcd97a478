/*
 * Runs the guided lesson on the load path of a battle, but always with the offline server. The
 * lists shared through BattleContext are spliced between steps of its own, and marks between them
 * tell the analytics how far loading has come. The room is joined first; configs, clock, world and
 * game mode follow, and the lesson starts as the last step, after the transition has finished.
 * Unloading passes through the loading scene.
 */
namespace Zeph.Contexts;

/// <summary>The first thing a new player plays: a guided battle without a network.</summary>
/// <param name="scene">The scene with the steps of the first lesson, or <see cref="Scenes.Tutorial"/> for the classic one.</param>
public sealed class FirstTutorialContext(Scenes scene = Scenes.TutorialPW) : BattleContext(Parameters(scene))
{
    /// <summary>
    /// Only Scenes.Tutorial gets the classic ships; the default TutorialPW, like any other scene,
    /// gets Config/TutorialShipsConfig.
    /// </summary>
    string Ships => scene is Scenes.Tutorial ? "Config/ClassicTutorialShipsConfig" : "Config/TutorialShipsConfig";

    /// <summary>
    /// Has to be static, because its result is an argument of the base constructor, when there is
    /// no instance to use yet.
    /// </summary>
    static GameStartParameters Parameters(Scenes scene) => new()
    {
        GameModeIndex = GameMode.TutorialGameMode,
        GameWithBots = true,
        ImmediateSearch = true,
        Scene = scene,
        ForceScene = true,
    };

    /// <summary>
    /// Does not use WorldAndMap, whose order differs: there the loaded message waits for the scene
    /// and environment resources, here it goes out before them.
    /// </summary>
    protected override TaskQueue LoadTasks =>
    [
        Mark("EnterTutorialContext"),
        StartParameters,
        new SetTransitionTask(typeof(FirstSceneTransitionProcessor)),
        .. Configs,
        Asset<BotShipsConfig>(Ships),
        Service<MatchmakerMatchInfo>(),
        new FirstTutorialShipGenerator(),
        .. Messaging,
        Feature(PhotonOfflineTasks),
        Service<RoomDataService>(),
        Signal<ConnectingToGameServerStatusSignal>(),
        Feature(Connection()),
        new CreateOrJoinRoom(AnswerTimeout),
        CommandSynchronization,
        Feature(OfflineConfigsTasks),
        Service<BotNamesService>(),
        Mark("OfflineConfigs"),
        .. ClockAndSnapshots,
        Mark("SnapshotsInited"),
        .. Voices,
        Mark("VoiceSound"),
        new GameWorldInitializationTask(),
        Mark("GameWorldInitialization"),
        .. WorldServices,
        Service<EntityResourceLoader>(),
        Service<GameBundleLoadingObserverService>(),
        Mark("StartLoadGameMode"),
        new TestLoadGameMode(),
        Mark("EndLoadGameMode"),
        Service<FirstTutorialService>(),

        // From the next task on, keys are orders to the ship, who must not obey before the lesson lets her.
        new DisableUITask(),
        new InjectSystemsTask(),
        Mark("InjectSystemsToWorld"),
        new WaitForEntityDatabaseTask(),
        new SendGameLoadedMessageTask(),
        Mark("GameLoaded"),
        new PlayMusicTask(Constants.Audio.GameAmbient),
        new PlayMusicTask(Constants.Audio.MenuMusic),
        new CheckLoadGameSceneTask(),
        new WaitForCameraTargetTask(),
        new WaitForSceneResourceLoading(),
        new WaitForEnvironmentResourceLoading(),
        new WarmUpShaders(force: true, BattleShaders),
        new WarmUpPicturesTask(),
        new FinishSceneTransitionTask(),
        Service<CameraWaterImmersingService>(),
        new LoadAllNecessaryAssetsTask(showWindow: false),
        Call<ChallengeContextService>(challenges => challenges.StopSaveProgressBattleChallenge()),
        Call<FirstTutorialService>(tutorial => tutorial.StartTutorial()),
    ];

    /// <summary>
    /// Takes this way even when GameStartService is already loading a game map, since ExitTask is
    /// not used. The second transition is left started at the end, so that the next context loads
    /// behind it.
    /// </summary>
    protected override TaskQueue UnloadTasks =>
    [
        .. Disconnection,
        new SetTransitionTask(typeof(FadeSceneTransitionProcessor)),
        new StartTransitionTask(),
        new DefaultWorldDisposeTask(),
        new CleanAssetBundlesTask(),
        new LoadSceneTask(Scenes.Loading),
        new SetLoadingScreenTask(),
        new FinishSceneTransitionTask(),
        new WaitForAllNecessaryAssetsLoadedTask(),
        new SetTransitionTask(typeof(FirstSceneTransitionProcessor)),
        new StartTransitionTask(),
    ];

    /// <summary>
    /// Mark("GameLoaded") reports FirstTutorial_GameLoaded, so renaming a step changes what the
    /// analytics receive.
    /// </summary>
    static SendDebugAnalyticsTask Mark(string step) => new("FirstTutorial_" + step);
}
