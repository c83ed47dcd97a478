using Quill.Net;
using Quill.Protocol.Configs;
using Quill.Tests;
using Vantor.Entities;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Startup;
using static Zeph.Tests.Online.OnlinePlayer;

namespace Zeph.Tests.Online;

/// <summary>
/// An online battle whose only human closes the game in the middle of it. Every game that is started here has the same player, and so
/// returns to it. The static members tell of the game on whose thread they are called.
/// </summary>
sealed class InterruptedBattle : IDisposable
{
    /// <summary>Metres that a ship or a unit may be from where it was left: the battle goes on while the player is away.</summary>
    public const float Near = 40;

    readonly Barrier _Party = new(1);

    public static byte Own => Get<PlayerIdsService>().LocalShortPlayerId;
    public static uint OwnShip => ShipOf(Own);
    public static Vector3 OwnPlace => OnlinePlayer.World.Get<TransformData>(OnlinePlayer.World.MainPawnOf(Own)).Position;

    /// <summary>The ships of the other team.</summary>
    public static uint[] Enemies
    {
        get
        {
            var players = Get<PlayerConfigs>().Players;
            byte own = players[Own].Team;
            return [.. players.Where(player => player.Team != own).Select(player => player.Ships[0])];
        }
    }

    public static BattleDiary? Diary => BattleDiary.Read(Get<IGameServer>().CurrentRoomName);

    /// <summary>A landing ship for the player close to a zone, and an enemy and a friend far out.</summary>
    public static PlacedShip[] FleetAtBeach =>
    [
        OnlineDuel.Offshore("farrowmar", 0, 48),
        OnlineDuel.Offshore("velnar", 60, 200) with { Team = 1 },
        OnlineDuel.Offshore("perrenax", -60, 200),
    ];

    public TestServers Servers { get; } = new("--gather", "1");
    public string Folder { get; } = Directory.CreateTempSubdirectory("zeph-").FullName;

    public static uint ShipOf(byte player) => Get<PlayerConfigs>().Players[player].Ships[0];

    public static bool Lives(uint ship) => Get<HealthService>().IsAlive(ship);

    public static Entity Find(uint gameId) => OnlinePlayer.World.Find<GameEntityId>(gameId);

    public OnlinePlayer JoinAtBeach() => JoinInPeace(FleetAtBeach);

    /// <summary>Keeps everybody from fighting, or the match could end before the transports are home.</summary>
    public OnlinePlayer JoinInPeace(params PlacedShip[] fleet)
    {
        var player = Join(autopilot: false, new StagedFleet(fleet).BeforeTask);
        player.Do(() => Get<AIService>().BlockAttack = true);
        return player;
    }

    public OnlinePlayer Join(bool autopilot = true, Action<Quill.Tasks.Task>? beforeTask = null)
    {
        var player = Open(autopilot, beforeTask);
        player.AwaitBattle();
        return player;
    }

    /// <summary>Starts the game without waiting for the battle.</summary>
    public OnlinePlayer Open(bool autopilot = true, Action<Quill.Tasks.Task>? beforeTask = null) =>
        Open(new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago, Autopilot = autopilot }, beforeTask);

    public OnlinePlayer Open(StartOptions start, Action<Quill.Tasks.Task>? beforeTask = null) =>
        new(Servers.Address, start, _Party, beforeTask: beforeTask, dataPath: Folder);

    public void Dispose()
    {
        Servers.Dispose();
        _Party.Dispose();
        Directory.Delete(Folder, recursive: true);
    }
}
