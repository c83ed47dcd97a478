/*
 * Builds the port on the way in and takes it down on the way out. Loading registers the first
 * services, loads the menu scene and its resources, adds the remaining services and the world's
 * systems, and spawns the ships before the screens open. Two branches then shape the end: one
 * opens the port or the ship shop, the other starts a lesson or loads normally. Both ask
 * CanStartMenuTutorial, so a waiting lesson also keeps the shop from opening. SendEvent is shared
 * with the base class, which reads it before each task.
 */
namespace Zeph.Contexts;

/// <summary>The port: where the player is between battles.</summary>
public sealed partial class MenuContext : Context
{
    /// <summary>
    /// The order carries several rules. The Call that sets SendEvent is prepared while the flag is
    /// still false and is not announced; the Call that clears it is prepared while the flag is
    /// true, so it is the last one announced. InitialSpawn waits for the entity database, and the
    /// AI is enabled only once the ships are there. ClearTestingShipModel must stay behind the
    /// OpensOnPort branch, which reads that model: cleared earlier, it would send a player back
    /// from a test drive to the port. Each Map comes after the Service that it maps.
    /// </summary>
    protected override TaskQueue LoadTasks =>
    [
        Status(Constants.LoadingStatusKeys.MenuStartLoad),
        new SetCommandProcessorSyncState(true),
        Service<PromoService>(),
        Service<IVisionService, MenuVisionService>(),
        Call<ConnectionObserverService>(observer => observer.FinishObservingConnection()),
        Config<HelicoptersSettings>(),
        Config<RespawnSettings>(),
        Config<BattlePassPreviewConfigs>(),
        Service<IEnvironmentService, MenuEnvironmentService>(),
        Service<IDefaultCameraModeProvider, MenuDefaultCameraModeProvider>(),
        new MenuWorldInitializationTask(),
        Service<ECSViewService>(),
        Service<IMarkerStatusProvider, DefaultMarkerStatusProvider>(),
        Service<TransformViewService>(),
        new ControlWorldDestroyTask(),
        new SetPhysicFrameRateTask(PhysicsRate),
        Call<ItemCardViewService>(cards => cards.EnableDeferredSetup(false)),
        Service<CameraSwitchService>(),
        Call<HolidayEventService>(holiday => holiday.RefreshEvent()),

        Status(Constants.LoadingStatusKeys.MenuLoadScene),
        new LoadSceneTask(Scenes.Menu),
        Call<PromoService>(_ => SendEvent = true),

        Status(Constants.LoadingStatusKeys.MenuLoadResources),
        new WaitForSceneResourceLoading(),
        new WaitForEnvironmentResourceLoading(),
        new WaitForHolidayEventsResourceLoading(),

        Status(Constants.LoadingStatusKeys.MenuPrepareServices),
        new SetGameContextInfoTask(GameContextType.Menu),
        Feature(CameraTasks.Tasks),
        Service<DownloadMapService>(),
        Service<MainPawnService>(),
        Service<SatelliteService>(),
        Service<CamouflageService>(),
        Service<MenuBundleLoadService>(),
        Service<MenuPawnService>(),
        Map<MenuPawnService, IPawnService>(),
        Service<MenuSquadronInfoService>(),
        Map<MenuSquadronInfoService, ISquadronInfoService>(),
        Service<MenuSpawnService>(),
        Service<OwnedSpawnsMovementService>(),
        Service<AIService>(),
        Service<IPlayerGameState, MenuPlayerGameStateService>(),
        Service<IAmmunitionService, MenuAmmunitionService>(),
        Service<ITimerProvider, FiberTimerProvider>(),
        Service<EntityResourceLoader>(),
        new InjectSystemsTask(),

        Status(Constants.LoadingStatusKeys.MenuInitialize),
        Call<IAPMapService>(products => products.SnapshotRemapedIAPs()),
        Service<UIPanelService, MenuUIService>(),
        Service<EscapeUIService>(),
        Service<UIWindowGatesService>(),
        Service<ZephWindowGatesService>(),
        Service<MenuTestDriveService>(),
        Service<MenuRotatableShopService>(),
        Service<ShopService>(),
        Call<ChatReportService>(reports => reports.JoinReportChannel()),
        Service<MenuRewardChatMessageService>(),
        Service<MenuDropRouletteService>(),
        Service<RouletteSoundService>(),
        new RegisterBadgeNotificationProvider<AvailableItemProvider>(),
        Service<MergeService>(),
        Service<OffersService>(),
        Call<OffersService>(offers => offers.RefreshOffers(false)),
        Service<MenuShopService>(),
        Service<OfferFeatureResourceLoadService>(),
        Service<CurrencyMenuService>(),
        Service<MainMenuService>(),
        Service<ShipManageService>(),
        Service<ChangeSlotMenuService>(),
        Service<ShipShopMenuService>(),
        Service<ChooseShipMenuService>(),
        Service<ItemShopService>(),
        Service<MenuHolidayEventService>(),
        Service<MenuDailyRewardService>(),
        Service<OfferFeatureService>(),
        Service<DailyShipBattleRewardService>(),
        Service<PromoCodeService>(),
        Service<ClearPlayerStateService>(),

        Status(Constants.LoadingStatusKeys.MenuLoadEnding),
        Service<SwitcherMenuService>(),
        new SetUIStateTask<PortUIState>(),
        Service<MenuGameStartService>(),
        Service<MenuPlayerInfoService>(),
        Service<MenuDisplayHeaderService>(),
        Service<MenuNavigationService>(),
        Asset<ChangeLogWindowConfig>(),
        Service<ChangeLogService>(),
        Service<SettingsPanelService>(),
        Service<MenuCameraService>(),
        Service<PortStickService>(),
        Service<ChangeShipWidgetService>(),
        new WaitForEntityDatabaseTask(),
        Call<MenuSpawnService>(spawn => spawn.InitialSpawn()),
        Call<AIService>(bots => bots.EnableAI()),
        Service<HapticService>(),
        new PlayMusicTask("ocean_ambient_1"),
        new PlayMusicTask("MenuMusic"),
        Service<StoreReviewService>(),
        Branch(OpensOnPort, LoadPortShopUITasks, LoadShipShopUITasks),
        Skip(10),
        Service<CameraWaterImmersingService>(),
        Service<MenuAudioDirectorService>(),
        Service<MenuBattlePassService>(),
        Service<SoftTutorialService>(),
        Service<MenuHideUIService>(),
        Service<MenuRookiePathService>(),
        Service<MenuChatService>(),
        Service<ChatAccessController>(),
        Service<RookiePathSoftTutorialService>(),
        Branch(CanStartMenuTutorial, Tutorials, MenuNormalLoad),
        Call<PromoService>(_ => SendEvent = false),
        Call<MenuNavigationService>(navigation => navigation.OnLoadMenu()),
        Call<TestDriveService>(testDrive => testDrive.ClearTestingShipModel()),
        Call<ItemCardViewService>(cards => cards.EnableDeferredSetup(true)),
        Call<LoadPlayerProfilesService>(profiles => profiles.EnableUpdatePlayerProfiles()),
        Service<ProfileService>(),
        new FinishSceneTransitionTask(),
        Signal<GameReadySignal>(),
    ];

    /// <summary>
    /// Profile updates and queued item cards are stopped while the world still exists, and the
    /// world goes only after the transition has started, so that the port is not seen falling
    /// apart. Unlike the exits from a battle, this list sets no transition processor and loads no
    /// scene.
    /// </summary>
    protected override TaskQueue UnloadTasks =>
    [
        Signal<MenuUnloadSignal>(),
        Call<LoadPlayerProfilesService>(profiles => profiles.DisableUpdatePlayerProfiles()),
        Call<ItemCardViewService>(cards => cards.ClearDeferredSetupQueue()),
        new StartTransitionTask(),
        new DefaultWorldDisposeTask(),
    ];

    /// <summary>
    /// LoadTasks has already set PortUIState by now, so only the navigation has to be told.
    /// </summary>
    static TaskQueue LoadPortShopUITasks => [Call<MenuNavigationService>(navigation => navigation.OnLoadPortTrigger())];

    /// <summary>
    /// Goes through ShipChooseUIState to ShipsUIState, with a Skip(2) after each state, before the
    /// test drive service is called. The tested ship's model is still stored at this point, because
    /// LoadTasks clears it later.
    /// </summary>
    static TaskQueue LoadShipShopUITasks =>
    [
        new SetUIStateTask<ShipChooseUIState>(),
        Skip(2),
        new SetUIStateTask<ShipsUIState>(),
        Skip(2),
        Call<MenuTestDriveService>(testDrive => testDrive.OnLoad()),
    ];

    /// <summary>
    /// Reached in two ways: straight from LoadTasks when no lesson can start, and from
    /// SelectMenuRookiePathTask when both lessons refuse on the second asking.
    /// RookiePathSoftTutorialService has to be registered before this list runs, which LoadTasks
    /// does just ahead of the branch; a step added here is skipped whenever a lesson starts.
    /// </summary>
    static TaskQueue MenuNormalLoad =>
    [
        Service<SimpleMenuPromptsService>(),
        Call<BattlePassService>(pass => pass.OnLoad()),
        Call<RookiePathSoftTutorialService>(tutorials => tutorials.OnLoad()),
    ];

    /// <summary>Who comes back from a test drive finds the shop at that ship, unless a tutorial needs the port.</summary>
    static bool OpensOnPort(Container container) =>
        string.IsNullOrEmpty(container.Require<TestDriveService>().TestingShipModel) || CanStartMenuTutorial(container);
}
