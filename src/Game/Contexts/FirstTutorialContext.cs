namespace Zeph.Contexts;

/// <summary>The first thing a new player plays: a guided battle without a network.</summary>
public sealed class FirstTutorialContext() : BattleContext(Parameters)
{
    static GameStartParameters Parameters => new()
    {
        GameModeIndex = GameMode.TutorialGameMode,
        GameWithBots = true,
        ImmediateSearch = true,
        Scene = Scenes.TutorialPW,
        ForceScene = true,
    };

    protected override TaskQueue LoadTasks =>
    [
        Mark("EnterTutorialContext"),
        StartParameters,
        new SetTransitionTask(typeof(FirstSceneTransitionProcessor)),
        .. Configs,
        Asset<BotShipsConfig>("Config/TutorialShipsConfig"),
        Service<MatchmakerMatchInfo>(),
        new FirstTutorialShipGenerator(),
        .. Messaging,
        Feature(PhotonOfflineTasks),
        Service<RoomDataService>(),
        Signal<ConnectingToGameServerStatusSignal>(),
        Feature([.. Connection]),
        new CreateOrJoinRoom(AnswerTimeout),
        CommandSynchronization,
        Feature(OfflineConfigsTasks),
        Mark("OfflineConfigs"),
        .. ClockAndSnapshots,
        Mark("SnapshotsInited"),
        .. Voices,
        Mark("VoiceSound"),
        new GameWorldInitializationTask(),
        Mark("GameWorldInitialization"),
        .. WorldServices,
        Service<EntityResourceLoader>(),
        Mark("StartLoadGameMode"),
        new TestLoadGameMode(),
        Mark("EndLoadGameMode"),
        Service<FirstTutorialService>(),
        new InjectSystemsTask(),
        Mark("InjectSystemsToWorld"),
        new WaitForEntityDatabaseTask(),
        new SendGameLoadedMessageTask(),
        Mark("GameLoaded"),
        new PlayMusicTask("GameOceanAmbienceAudioClip"),
        new PlayMusicTask("MenuMusic"),
        new CheckLoadGameSceneTask(),
        new WaitForCameraTargetTask(),
        new WaitForSceneResourceLoading(),
        new WaitForEnvironmentResourceLoading(),
        new DisableUITask(),
        new FinishSceneTransitionTask(),
        Service<CameraWaterImmersingService>(),
        new LoadAllNecessaryAssetsTask(showWindow: false),
        Call<ChallengeContextService>(challenges => challenges.StopSaveProgressBattleChallenge()),
        Call<FirstTutorialService>(tutorial => tutorial.StartTutorial()),
    ];

    protected override TaskQueue UnloadTasks =>
    [
        .. Disconnection,
        new SetTransitionTask(typeof(FadeSceneTransitionProcessor)),
        new StartTransitionTask(),
        new DefaultWorldDisposeTask(),
        new LoadSceneTask(Scenes.Loading),
        new SetLoadingScreenTask(),
        new FinishSceneTransitionTask(),
        new WaitForAllNecessaryAssetsLoadedTask(),
        new SetTransitionTask(typeof(FirstSceneTransitionProcessor)),
        new StartTransitionTask(),
    ];

    static SendDebugAnalyticsTask Mark(string step) => new("FirstTutorial_" + step);
}
