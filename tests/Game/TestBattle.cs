using Quill.Net;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Vantor.Entities;
using VantorDI;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.Rendering.Weather;
using Zeph.Startup;

namespace Zeph.Tests;

/// <summary>The whole game without a window, in a match on its real room, from the moment when the countdown is over.</summary>
public sealed class TestBattle : BootedGame
{
    /// <param name="fleet">
    /// The first is the player's, the others are bots', and each one's index is its short player id. Both teams need a ship, or the match
    /// ends at once. Without any ships, the game chooses ships and places.
    /// </param>
    public TestBattle(StartOptions start, long seed = 1, int framesASecond = 30, params PlacedShip[] fleet)
        : this(start, new AppOptions { FrameSeconds = 1.0 / framesASecond, Seed = seed }, fleet)
    {
    }

    public TestBattle(StartOptions start, AppOptions options, params PlacedShip[] fleet) : this(_ => { }, start, options, fleet)
    {
    }

    /// <param name="beforeTask">Receives every task just before it starts.</param>
    public TestBattle(Action<Quill.Tasks.Task> beforeTask, StartOptions start, AppOptions options, params PlacedShip[] fleet)
        : base(start, beforeTask + new StagedFleet(fleet).BeforeTask, options)
    {
        Findings.AssertNone(Log.Errors);
        RunUntil(() => State == GameState.InProgress, limitSeconds: 10);
    }

    public GameState State => Get<GameStateService>().CurrentGameState;
    public byte OwnPlayer => Get<PlayerIdsService>().LocalShortPlayerId;
    public Entity OwnShip => Ship(OwnPlayer);

    /// <summary>The services of the room.</summary>
    public Container Room => Get<OfflineGameServer>().Room!.Container;

    /// <summary>Chosen ships at chosen places of the archipelago, whose water is open around (0, -260). The bots do nothing.</summary>
    public static TestBattle Range(params PlacedShip[] fleet) => new(new StartOptions(FirstContext.TestDrive), fleet: fleet);

    /// <summary>A battle like that of <see cref="Range"/>, but the bots fight. Without chosen ships it is five against five.</summary>
    public static TestBattle TeamBattle(params PlacedShip[] fleet) =>
        new(new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago }, fleet: fleet);

    /// <summary>The test drive that a player gets: in the harbour, with five targets outside.</summary>
    public static TestBattle TestDrive(string? ship = null, string? weather = null) =>
        new(new StartOptions(FirstContext.TestDrive, ship, EnvironmentSettingsData.Find(weather)));

    /// <summary>The ship of a player; the null entity after its death.</summary>
    public Entity Ship(int player) => World.MainPawnOf((byte)player);

    public uint ShipId(int player) => Get<PlayerConfigs>().Players[player].Ships[0];

    public TransformData PoseOf(Entity entity) => World.Get<TransformData>(entity);

    /// <summary>The health that the room has counted.</summary>
    public float HealthOf(int player) =>
        Room.Require<Quill.Referee.Damage.HealthService>().TryGetDamagableState(ShipId(player), out var state) ? state.HealthAmount : 0;

    /// <summary>Reports damage to the room, as if the first enemy had dealt it; without an amount, enough to sink the ship.</summary>
    public void Hurt(int player, float? amount = null) =>
        RoomDamage.Report(FirstEnemyOf(TeamOf(player)), ShipId(player), amount ?? HealthOf(player));

    /// <summary>Deals enough damage to sink or shoot down a pawn of any kind.</summary>
    public void Hurt(Entity pawn) => RoomDamage.Report(FirstEnemyOf(World.TeamOf(pawn)), World.Get<GameEntityId>(pawn).Id);

    /// <summary>Reports a fire or a leak, such as "Fire_2", to the room, as if the first enemy had caused it.</summary>
    public void Afflict(int player, string effect, int seconds) =>
        RoomDamage.Afflict(FirstEnemyOf(TeamOf(player)), ShipId(player), effect, 1000 * seconds);

    /// <summary>One player takes a share of another's full health: the statistics count it, and the room hears of it.</summary>
    public void Strike(int dealer, int victim, float share = 1)
    {
        float amount = share * World.Get<HealthData>(Ship(victim)).MaxHealth;
        Get<IDamageStatistics>().AddDamage(ShipId(victim), ShipId(dealer), -amount);
        RoomDamage.Report(ShipId(dealer), ShipId(victim), amount);
        this.Wait(0.1);
    }

    int TeamOf(int player) => Get<PlayerConfigs>().Players[player].Team;

    uint FirstEnemyOf(int team) => Get<PlayerConfigs>().Players.First(player => player.Team != team).Ships[0];
}
