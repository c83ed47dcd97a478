using Quill.Referee.Damage;
using Quill.Referee.Effects;
using Quill.Referee.Flow;
using Quill.Referee.Landing;
using Quill.Referee.Pawns;
using Quill.Referee.Players;
using Quill.Referee.Shooting;
using Quill.Referee.Spawning;

namespace Quill.Referee;

/// <summary>
/// The services of each game mode. The order matters for three reasons: a service can depend only on earlier ones, and services are
/// initialised and receive signals in this order. A provider holds the service objects themselves, so each room needs its own.
/// </summary>
public sealed class DefaultServicesProvider : IServicesProvider
{
    public IReadOnlyList<IService> Services { get; } =
        [new PlayerIdsService(), new PlayersConnectionService(), new TimeSynchronizationService(), new GameStateService()];

    public IReadOnlyDictionary<byte, IReadOnlyList<IService>> GameplayServicesMap { get; } = new Dictionary<byte, IReadOnlyList<IService>>
    {
        [GameMode.TestGameMode] =
            Mode(new AIService(), new TeamDeathMatchSpawnShipService(), new TeamDeathMatchEndService(), satellites: true),
        [GameMode.TutorialGameMode] =
            Mode(new TutorialAIService(), new TutorialSpawnService(), new TutorialEndService(), satellites: false),
        [GameMode.TestDriveMode] = Mode(new AIService(), new TestDriveSpawnService(), new TeamDeathMatchEndService(), satellites: false),
    };

    static IService[] Mode(AIService bots, SpawnShipService shipSpawning, GameEndService ending, bool satellites)
    {
        IService?[] services =
        [
            new DefaultSynchronizationService<TestGameModeSnapshot>(),
            new HelloWorldService(),
            bots,
            new OwnerHistory(),
            new TeamService(),
            new AmmunitionService(),
            new RejectionService(),
            new ServerSquadronInfoService(),
            new ServerPawnService(),
            new PositionService(),
            new DamageTallyService(),
            new HealthService(),
            new StatModificationService(),
            satellites ? new SatelliteBuffService() : null,
            new ProjectileService(),
            new PawnSpawnService(),
            new SquadronService(),
            shipSpawning,
            satellites ? new PawnSatellitesService() : null,
            new RespawnService(),
            ending,
            new PlayerGameStatesService(),
            new StatusEffectService(),
            new AmmoDetonationService(),
            new AbilityService(),
            new LandingSpawnService(),
            new LandingService(),
        ];
        return [.. services.OfType<IService>()];
    }
}
