using Zeph.Crosshairs;
using Zeph.Crosshairs.OnWater;

namespace Zeph.Contexts;

/// <summary>The map and the services of a battle. The three game modes share one order and differ in a few entries.</summary>
public sealed class TestLoadGameMode : LoadGameMode
{
    protected override TaskQueue BaseGameplayTasks => [Service<PlayerIdsService>()];

    protected override TaskQueue? ModeGameplayTasks(GameStartParameters parameters) =>
        parameters.GameModeIndex is GameMode.TestGameMode or GameMode.TutorialGameMode or GameMode.TestDriveMode
            ? [.. ModeSteps(parameters)]
            : null;

    internal static Task[] ModeSteps(GameStartParameters parameters)
    {
        bool tutorial = parameters.GameModeIndex == GameMode.TutorialGameMode;
        bool testDrive = parameters.GameModeIndex == GameMode.TestDriveMode;
        Task?[] steps =
        [
            Service<BattleAnalyticsService>(),
            Service<BattleCountService>(),
            Service<LocalPlayerControlProvider>(),
            Service<CameraTargetTagProvider>(),
            Service<PawnSelectedWeaponSocketService>(),
            tutorial ? Service<IMarkerStatusProvider, EnablableMarkerStatusProvider>() : null,
            Service<CameraTargetProvider>(),
            Service<IDefaultCameraModeProvider, GameDefaultCameraModeProvider>(),
            Service<CameraSwitchService>(),
            Service<IEnvironmentService, GameEnvironmentService>(),
            Service<ImpactFeedbackService>(),
            tutorial ? null : Service<IMarkerStatusProvider, DefaultMarkerStatusProvider>(),
            Service<HapticService>(),
            tutorial ? Service<FocusEnableService>() : null,
            tutorial ? Service<ChangeVisionService>() : null,
            Service<UpdateConnectedStateService>(),
            Service<ISquadronInfoService, ClientSquadronInfoService>(),
            Service<IVisionService, GameVisionService>(),
            Service<IPawnService, ClientPawnService>(),
            Service<GameIdCheckerService>(),
            tutorial ? null : Service<GameDifficultyService>(),
            tutorial ? null : Service<BattleRankService>(),
            Service<GameStateService>(),
            Service<ZoomPawnOrientationService>(),

            new LoadBattleSceneTask(parameters.Scene),
            Call<MarkerService>(markers => markers.InitializeCanvases()),
            Service<WorldCrosshairService>(),
            Service<UIPanelService, GameUIService>(),
            Service<EscapeUIService>(),
            Service<GameHideUIService>(),
            new SetUIStateTask<PrepareUIState>(),

            Service<EquippedSocketService>(),
            Service<PositionService>(),
            Service<TeamService>(),
            Service<StatusEffectService>(),
            Service<NetworkStatModificationService>(),
            Service<AmmoDetonationService>(),
            Service<AmmunitionService>(),
            Map<AmmunitionService, IAmmunitionService>(),
            Service<CamouflageService>(),
            Service<PennantService>(),
            Service<SatelliteService>(),
            Service<SpawnService>(),
            Service<LandingSpawnService>(),
            Service<LandingZoneService>(),
            Service<PawnSpawnService>(),
            tutorial ? new SendDebugAnalyticsTask("TutorialGameMode_RegisterSpawnServices") : null,
            Service<HealthService>(),
            Branch(IsOnline, [Service<IPawnNetwork, NetworkService>(), Service<PositionReportService>()], []),
            tutorial ? new SendDebugAnalyticsTask("TutorialGameMode_NetworkService") : null,
            Service<SquadronService>(),
            Service<ProjectileHistoryService>(),
            Service<PredictedDamageToLocalSystem>(),

            Config<BotDifficultyConfig>(),
            Service<AIOverMindService>(),
            tutorial ? Service<AIService, TutorialAIService>() : Service<AIService>(),
            Service<MainPawnService>(),
            parameters.GameModeIndex switch
            {
                GameMode.TutorialGameMode => Service<AIControlService, TutorialAIControlService>(),
                GameMode.TestDriveMode => Service<AIControlService, TestDriveAIControlService>(),
                _ => Service<AIControlService>(),
            },
            Map<AIControlService, IBotControl>(),
            Service<ShootService>(),
            Service<ProjectileSyncService>(),

            Service<GamePanelSwitcherService>(),
            Service<PlayersGameStatesService>(),
            Service<LocalPlayerGameStateService>(),
            Map<LocalPlayerGameStateService, IPlayerGameState>(),
            Service<DamageStatisticsService>(),
            Map<DamageStatisticsService, IDamageStatistics>(),
            Branch(IsOnline, [Service<BattleDiaryService>()], []),
            Service<PlayerBattleStatisticsService>(),
            tutorial ? null : Service<BattleAnalyzeStatisticsService>(),
            Service<FPSCounterService>(),
            tutorial ? Service<TutorialScenePerformanceService>() : Service<BattleScenePerformanceService>(),
            Service<AchievementBattleService>(),
            Service<HealthBarService>(),
            tutorial ? null : Service<BattleResultDataService>(),
            tutorial || testDrive ? null : Service<ShowBattleResultService>(),
            tutorial || testDrive ? null : Map<ShowBattleResultService, ILeaversResult>(),
            tutorial ? null : Service<FirstGameTutorialService>(),
            tutorial ? new SendDebugAnalyticsTask("TutorialGameMode_FirstGameTutorialService") : null,
            testDrive ? Service<TestDriveMatchResultService>() : null,
            tutorial || testDrive ? null : Service<MatchResultService>(),
            Service<EndGameService>(),
            Service<AlertsService>(),

            Service<BattleStatsDataProviderService>(),
            Service<LocalWeaponUIService>(),
            Service<LocalAbilityUIService>(),
            Service<GameAlertsUIService>(),
            Service<LocalStatusEffectsPanelService>(),
            Service<HealthVignetteService>(),
            Service<FarewellService>(),
            Service<ObserverDataProviderService>(),
            Service<ObserverControlGroupsUIService>(),
            Service<ControlGroupsUIService>(),
            Service<DiveUIService>(),
            Service<NavigationUIService>(),
            Service<DeskControlService>(),
            Service<PlayerInfoService>(),
            Service<MinimapService>(),
            Service<WeaponHitEffectInfoService>(),

            Service<ChangeControlService>(),
            Service<DisconnectedPlayerAIService>(),
            Service<ShootMessagingService>(),
            Service<KamikazeLaunchService>(),
            Service<CrosshairService>(),
            Service<AbilityService>(),
            Service<DeathMarkerService>(),
            Service<DamageImpactFeedbackService>(),
            Map<DamageImpactFeedbackService, IHitFeedback>(),
            Service<LandingDataProviderService>(),
            Service<LandingHintService>(),
            Service<GroundingHintService>(),
            Service<BorderHintService>(),
            Service<AirAlertService>(),
            Service<AirbombTargetPredictionService>(),
            Service<BattleMenuService>(),

            Service<BattleAudioDirectorService>(),
            Service<BattleVoiceDirectorService>(),
            Service<BattleMusicService>(),
            tutorial ? null : Service<VoiceAlertMissileService>(),
            Service<SimpleBattlePromptsService>(),
            Service<ServiceInfoService>(),
            tutorial ? Service<TextHintService>() : null,
            tutorial ? Service<AnnouncementService>() : null,
            Service<BattleUIEnableService>(),
            Service<LockChangeControlService>(),
            Service<TeleportationService>(),
            Feature(CameraTasks.Tasks),
            Service<AutopilotService>(),
            Service<BotOverlay>(),
        ];
        return [.. steps.OfType<Task>()];
    }

    static bool IsOnline(Container container) => container.Resolve<PhotonVantorClient>() is not null;
}
