namespace Zeph.Contexts;

/// <summary>A reduced port in which a new player chooses the first ship.</summary>
public sealed class StartShipContext : Context
{
    protected override TaskQueue LoadTasks =>
    [
        Config<HelicoptersSettings>(),
        Config<RespawnSettings>(),
        Service<IEnvironmentService, StartShipMenuEnvironmentService>(),
        Service<StartShipsPoolService>(),
        Service<IDefaultCameraModeProvider, StartShipDefaultCameraModeProvider>(),
        Service<IVisionService, MenuVisionService>(),
        Service<MainPawnService>(),
        Service<SatelliteService>(),
        Service<IMarkerStatusProvider, DefaultMarkerStatusProvider>(),
        new StartShipWorldInitializationTask(),
        Service<ECSViewService>(),
        Service<TransformViewService>(),
        new ControlWorldDestroyTask(),
        new SetPhysicFrameRateTask(PhysicsRate),
        Service<CameraSwitchService>(),

        new LoadSceneTask(Scenes.StartShip),
        new WaitForSceneResourceLoading(),
        new WaitForEnvironmentResourceLoading(),
        new PlayMusicTask(Constants.Audio.GameAmbient),
        new PlayMusicTask(Constants.Audio.StartShipMusic),
        new SetGameContextInfoTask(GameContextType.StartShip),
        Feature(CameraTasks.Tasks),
        Service<EntityResourceLoader>(),
        Service<IAmmunitionService, MenuAmmunitionService>(),
        new InjectSystemsTask(),

        Service<CamouflageService>(),
        Service<StartShipSpawnService>(),
        Service<AIService>(),
        Service<IPlayerGameState, MenuPlayerGameStateService>(),
        Call<IAPMapService>(products => products.SnapshotRemapedIAPs()),
        Service<AnnouncementService>(),
        Service<StartShipTutorialService>(),
        Service<UIPanelService, StartShipUIService>(),
        Service<EscapeUIService>(),
        Service<ShopService>(),
        Service<SelectShipCardViewService>(),
        Service<StartShipsListPanelService>(),
        Service<ApplyStartShipService>(),
        new SetUIStateTask<StartShipsListUIState>(),
        Service<StartShipCameraService>(),
        Service<PortStickService>(),
        new WaitForEntityDatabaseTask(),
        Call<StartShipSpawnService>(spawn => spawn.InitialSpawn()),
        Call<AIService>(bots => bots.EnableAI()),
        Service<HapticService>(),
        new WaitForCameraTargetTask(),
        new FinishSceneTransitionTask(),

        new LoadFirstBattleAssets(showWindow: false),
        Call<StartShipTutorialService>(tutorial => tutorial.StartTutorial()),
        Signal<GameReadySignal>(),
        Service<CameraWaterImmersingService>(),
    ];

    protected override TaskQueue UnloadTasks =>
    [
        new WaitForAllNecessaryAssetsLoadedTask(),
        new StartTransitionTask(),
        new DefaultWorldDisposeTask(),
    ];
}
