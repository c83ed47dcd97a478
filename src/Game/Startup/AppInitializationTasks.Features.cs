/*
 * Lists the start-up tasks of the game's features, one queue for each. The properties are
 * expression-bodied, so each read creates a new queue with new tasks, and nothing is kept between
 * reads. Order within a queue matters: configs and registrations stand ahead of the entries that
 * build on them.
 */
using Vantor.Devices;

namespace Zeph.Startup;

public static partial class AppInitializationTasks
{
    /// <summary>
    /// The config asset stands first, ahead of the services that send or count events.
    /// </summary>
    static TaskQueue Analytics =>
    [
        Asset<AnalyticsConfig>(),
        Service<AnalyticsEventSender>(),
        Service<PlayTimeService>(),
        Service<AnalyticsFirstSessionService>(),
        Service<AppsFlyerIntegrationService>(),
        Skip(2),
        Service<AmplitudeIntegrationService>(),
        Service<FirebaseIntegrationService>(),
        Service<FacebookService>(),
    ];

    static TaskQueue Definitions => [new LoadDefinitions()];

    /// <summary>
    /// Path generators are registered for one StatItemType at a time, though the class is the same
    /// for all four. A further item type that needs config paths needs its own entry here.
    /// </summary>
    static TaskQueue Stats =>
    [
        Service<IConfigStorageStrategy, ItemConfigStorage>(),
        Service<StatsService>(),
        Service<BuffStatService>(),
        new RegisterStatConfigPathGenerator<StatConfigPathGenerator>(StatItemType.Weapon),
        new RegisterStatConfigPathGenerator<StatConfigPathGenerator>(StatItemType.Ability),
        new RegisterStatConfigPathGenerator<StatConfigPathGenerator>(StatItemType.Pawn),
        new RegisterStatConfigPathGenerator<StatConfigPathGenerator>(StatItemType.SatelliteBuffs),
    ];

    /// <summary>
    /// The last task takes the LocalizationService from the current App and also registers it as
    /// ILocalization, so an App must exist before this queue runs.
    /// </summary>
    static TaskQueue Localization =>
    [
        Config<LocalizationSettingsProvider, LocalizationSettings>(provider => provider.Settings),
        new RegisterLocalizationTask(),
    ];

    /// <summary>
    /// Consumers ask for the interface, so an implementation is exchanged here alone. HeadStart
    /// does not wait for these services: it reads the graphics level straight from the stored file.
    /// </summary>
    static TaskQueue Settings =>
    [
        Service<IDefaultGraphicLevelSelector, DefaultGraphicsLevelSelectorAndroid>(),
        Service<ISettingsService, SettingsServiceExample>(),
        Service<GraphicsService>(),
        Template<GraphicSettingsOverrideVolume>("Prefabs/GraphicSettingsOverrideVolume", inject: true),
    ];

    /// <summary>
    /// The routing data is fetched before the manifest is requested. RootAppInitializer waits for
    /// that manifest before it loads assets for any context, so its queues depend on this one.
    /// </summary>
    static TaskQueue BundleInitialization =>
    [
        new FetchStaticRoutingData(),
        Call<AssetBundleService>(bundles => bundles.LoadManifest()),
    ];

    /// <summary>
    /// Whoever asks for SocialLoginProvider receives LoginProviderStub.
    /// </summary>
    static TaskQueue SocialLogin => [Service<SocialLoginProvider, LoginProviderStub>()];

    /// <summary>
    /// The config has to be injected before BackendInitialization; the event processor and the log
    /// follow once that task is done.
    /// </summary>
    static TaskQueue Backend =>
    [
        Scriptlet<UpdateProvider>(),
        Asset<Config>("Config/TamberConfig", inject: true),
        new BackendInitialization(),
        Service<BackendEventProcessor>(),
        Service<ServerLog>(),
    ];

    /// <summary>
    /// The currency codes and the wait come before the purchase services. IStore is bound to
    /// TestStore ahead of IAPService, so the binding exists when that service is created.
    /// </summary>
    static TaskQueue IAPs =>
    [
        Service<ICurrencyCodesProvider, DefsCurrencyCodeProvider>(),
        new WaitForVantorServicesTask(),
        Service<IAPMapService>(),
        Service<IStore, TestStore>(),
        Service<IAPService>(),
        Service<UKassaService>(),
        Service<IAPShopService>(),
        Service<IapErrorHandleService>(),
    ];

    static TaskQueue PushNotifications => [Service<PushNotificationService, AndroidPushNotificationService>()];

    static TaskQueue Audio =>
    [
        Asset<AudioSettingsConfig>("Config/AudioSettings"),
        Service<AudioService>(),
        Service<MainAudioDirectorService>(),
        Service<AudioMixerService>(),
    ];

    /// <summary>
    /// Map ties the base type to the service registered just above it, and so has to stay after
    /// that entry. Providers are registered last, when there is a service to take them.
    /// </summary>
    static TaskQueue BadgeNotifications =>
    [
        Service<BadgeNotificationsService>(),
        Map<BadgeNotificationsService, BadgeNotificationsServiceBase>(),
        new RegisterBadgeNotificationProvider<TestNotificationProvider>(),
    ];

    /// <summary>
    /// Each constructor is registered for one descriptor type, so a new kind of descriptor needs
    /// its own entry.
    /// </summary>
    static TaskQueue PreviewRendering =>
    [
        Asset<PreviewConfig>(),
        Service<PreviewRenderProcessor>(),
        Service<PreviewService>(),
        new RegisterPreviewConstructor<ItemPreviewConstructor, ItemDescriptor>(),
        new RegisterPreviewConstructor<TextMeshPreviewConstructor, TextMeshDescriptor>(),
        Service<UIIconsProviderService>(),
    ];

    static TaskQueue IconsConfigs =>
    [
        Asset<TextIconRegister>(),
    ];

    /// <summary>
    /// The matchmaking scene requires ShipService and, unless a ship is being tested,
    /// ShipSlotsEquipmentService, so this queue must have run before that scene is built. The
    /// holiday configs stand before the holiday services for the same reason as other configs.
    /// </summary>
    static TaskQueue GameServices =>
    [
        Service<InventoryService>(),
        Service<RankService>(),
        Service<RookiePathService>(),
        Service<LandingConfigService>(),
        Service<EquipmentService>(),
        Service<ShipService>(),
        Service<ShipSlotsEquipmentService>(),
        Service<DailyRewardService>(),
        Service<UpgradeItemsService>(),
        Service<GenerateEquipService>(),
        Service<StatControllerService>(),
        Service<DistanceService>(),
        Service<StatsDisplayService>(),
        Service<RotatableShopService>(),
        Service<IAPShopDataService>(),
        Config<HolidayEventConfigs>("Config/HolidayEventSettings"),
        Service<UnseenRewards>(),
        Service<HolidayEventService>(),
        Service<HolidayEventResourcesService>(),
        Service<RewardWindowService>(),
        Service<BattleQualityService>(),
        Service<DropRouletteService>(),
    ];

    /// <summary>
    /// The config and the injected client come before the chat services.
    /// </summary>
    static TaskQueue Chat =>
    [
        new BanWorldInitTask(),
        Config<ChatConfig>(),
        Template<ChatClientVantor>("Prefabs/Chat/ChatClientVantor", inject: true),
        Service<BanChatService>(),
        Service<ChatModeratorService>(),
        Service<ChatService>(),
        Service<ChatReportService>(),
    ];

    static TaskQueue Socials =>
    [
        Service<LoadPlayerProfilesService>(),
        Service<PreloadChatPlayerProfilesService>(),
    ];

    /// <summary>
    /// WarmUp is called on the registered service, so the call cannot move above the registration.
    /// </summary>
    static TaskQueue SharedViews =>
    [
        Service<ItemCardViewService>(),
        Call<ItemCardViewService>(cards => cards.WarmUp()),
    ];
}
