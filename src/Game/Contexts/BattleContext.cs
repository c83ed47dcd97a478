namespace Zeph.Contexts;

/// <summary>The parts of entering and leaving a battle that the team battle, the test drive and the tutorial share.</summary>
public abstract class BattleContext(GameStartParameters parameters) : Context
{
    /// <summary>Seconds that a server gets to accept a connection.</summary>
    protected const float ConnectTimeout = 10;

    /// <summary>Seconds that a server has to respond.</summary>
    protected const float AnswerTimeout = 20;

    /// <summary>The shaders for fire, wakes and dives, which the port does not need.</summary>
    protected const string BattleShaders = "ShaderVariantsCollections/Battle/";

    protected Task StartParameters => new RegisterConfigInstance<GameStartParameters>(parameters);

    protected static Task[] Configs =>
    [
        Service<GameContextAnalyticsService>(),
        new SetGameContextInfoTask(GameContextType.Game),
        Config<SphereDistributionConfig>(),
        Config<CustomGameSettingsProvider, CustomGameSettings>(provider => provider.CustomGameSettings),
        Config<HelicoptersSettings>(),
        Config<RespawnSettings>(),
        Config<MatchRules>(),
    ];

    protected static Task[] Messaging =>
    [
        Service<ITimerProvider, FiberTimerProvider>(),
        Service<ILogger, VantorLogger>(),
        new RegisterConfigInstance<MessageHandlerTable>(ClientMessageHandlers.Table),
        Service<IMessageProcessor, MessageHandlerProcessor>(),
        Service<IMessageDataSerializer, MessageDataSerializer>(),
        Service<ClientConfigsService, ClientConfigsServiceImplementation>(),
        Service<CustomGameService>(),
    ];

    protected static TaskQueue PhotonOfflineTasks => [new InitializeOfflineServer()];

    protected static TaskQueue OfflineConfigsTasks => [new OfflineRegisterGameServerConfig()];

    protected static TaskQueue Connection(bool inLobby = false) =>
    [
        new ConnectToGameServer(inLobby),
        new WaitForGameServerConnection(ConnectTimeout, inLobby),
    ];

    protected static Task CommandSynchronization => new WaitPlayerCommandSynchronizeTask(AnswerTimeout);

    protected static Task[] ClockAndSnapshots =>
    [
        Service<TimeSynchronizationService>(),
        new SynchronizeTimeTask(AnswerTimeout),
        Service<RoomLifeCycleService>(),
        Service<SnapshotDataBroadcaster<TestGameModeSnapshot>, TestSnapshotBroadcaster>(),
        Service<ISnapshotDiffProvider<TestGameModeSnapshot>, SnapshotDiffProvider>(),
        Service<SynchronizationService<TestGameModeSnapshot>>(),
    ];

    protected static Task[] Voices => [Service<VoiceConfigService>(), Service<VoiceSoundService>()];

    protected static Task[] WorldServices =>
    [
        Service<ECSViewService>(),
        Service<TransformViewService>(),
        new ControlWorldDestroyTask(),
        new SetPhysicFrameRateTask(PhysicsRate),
    ];

    /// <summary>From the matchmaking scene to a map that is ready to be shown.</summary>
    protected static Task[] WorldAndMap =>
    [
        new GameWorldInitializationTask(),
        .. WorldServices,
        new SetTransitionTask(typeof(IntoGameTransition)),
        new StartTransitionTask(),
        Service<EntityResourceLoader>(),
        Service<GameBundleLoadingObserverService>(),
        new WarmUpShaders(force: false, BattleShaders),
        new TestLoadGameMode(),
        new InjectSystemsTask(),
        new WaitForEntityDatabaseTask(),
        new WaitForSceneResourceLoading(),
        new WaitForEnvironmentResourceLoading(),
        new WaitForAllNecessaryAssetsLoadedTask(),
        new WarmUpShaders(force: true, BattleShaders),

        // The countdown starts with this message, so everything that takes long must come before it.
        new SendGameLoadedMessageTask(),
        new PlayMusicTask(Constants.Audio.GameAmbient),
        Call<BattleMusicService>(music => music.Begin()),
        new CheckLoadGameSceneTask(),
        new WaitForOwnShipTask(),
        new WarmUpPicturesTask(),
        new WaitForReaderTask(),
        new FinishSceneTransitionTask(),
        Service<CameraWaterImmersingService>(),
        new LoadAllNecessaryAssetsTask(showWindow: false),
    ];

    protected static Task[] MatchmakingScene =>
    [
        new LoadSceneTask(Scenes.Matchmaking),
        new WaitForSceneResourceLoading(),
        new FinishSceneTransitionTask(),

        // Only now, because models made for the battle are unused until their ships and aircraft appear.
        new CleanAssetBundlesTask(),
    ];

    protected static Task[] Disconnection =>
    [
        // If loading failed early, there is no server to disconnect from.
        Branch(container => container.Resolve<IGameServer>() != null, [new ServerDisconnectTask()], []),
    ];

    /// <summary>Leads to the menu through the loading scene, whose steps are given, or straight into the next battle.</summary>
    protected static Task ExitTask(params Task[] onLoadingScene) => Branch(
        container => !container.Require<GameStartService>().LoadingGameMap, ToMenuTasks(onLoadingScene), ToNextBattleTask);

    static TaskQueue ToMenuTasks(Task[] onLoadingScene) =>
    [
        new SetTransitionTask(typeof(DefaultSceneTransitionProcessor)),
        new StartTransitionTask(),
        new DefaultWorldDisposeTask(),
        new CleanAssetBundlesTask(),
        new LoadSceneTask(Scenes.Loading),
        .. onLoadingScene,
        new FinishSceneTransitionTask(),
        new WaitForAllNecessaryAssetsLoadedTask(),
        new SetTransitionTask(typeof(CleanSceneTransitionProcessor)),
        new StartTransitionTask(),
    ];

    static TaskQueue ToNextBattleTask =>
    [
        new SetTransitionTask(typeof(FromGameIntoMMSceneTransitionProcessor)),
        new StartTransitionTask(),
        new DefaultWorldDisposeTask(),
    ];
}
