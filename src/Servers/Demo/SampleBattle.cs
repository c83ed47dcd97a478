using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Serialization;
using static Quill.Protocol.GameEntityIdExtension;

namespace Quill.Demo;

/// <summary>
/// A battle configuration that needs no item catalogue. The players alternate between two teams, and each has four units: a ship with a
/// gun, torpedoes and a repair, two aircraft and a landing craft.
/// </summary>
public sealed class SampleBattle
{
    public const float ShipHealth = 1000;

    /// <summary>The first players are humans, as many as given, and the others bots.</summary>
    public SampleBattle(int players, int humans, byte mode = GameMode.TestGameMode)
    {
        Mode = new GameModeConfig { GameModeIndex = mode };
        Teams = new TeamConfig { TeamsCount = 2, PLayersInTeam = (byte)(players / 2) };
        Loading.ManualStartMatch = mode == GameMode.TutorialGameMode;
        for (int player = 0; player < players; player++)
            AddPlayer(player, isBot: player >= humans);
    }

    public GameModeConfig Mode { get; }
    public TeamConfig Teams { get; }
    public LoadingConfig Loading { get; } = new() { LoadingTimeoutMs = 30_000, StartMatchTimeoutMs = 5000 };
    public TimeConfig Time { get; } = new() { GameTime = 900 };
    public PlayerConfigs Players { get; } = new() { Players = [] };
    public ShipConfigs Ships { get; } = new() { Ships = [] };
    public VehicleConfigs Vehicles { get; } = new() { Vehicles = [] };
    public WeaponConfigs Weapons { get; } = new() { Weapons = [] };
    public AbilityConfigs Abilities { get; } = new() { Abilities = [] };
    public HealthConfig Health { get; } = new() { HealthInfos = [] };
    public SquadronConfig Squadrons { get; } = new() { Squadrons = [] };
    public SatelliteConfig Satellites { get; } = new() { Satellites = [] };
    public LandingZoneConfigs LandingZones { get; } = new() { LandingZones = [new() { LandingZoneId = 1, LandingPoints = [0, 1, 2] }] };

    public static string UserId(int player) => $"player-{player}";
    public static uint Ship(int player) => GenerateGameEntityId((byte)player, 1, 1, 0, 0);
    public static uint Gun(int player) => GenerateGameEntityId((byte)player, 1, 1, 1, 0);
    public static uint Torpedoes(int player) => GenerateGameEntityId((byte)player, 1, 1, 2, 0);
    public static uint Repair(int player) => GenerateGameEntityId((byte)player, 1, 1, 3, 0);
    public static uint AirSquadron(int player) => GenerateGameEntityId((byte)player, 2, 0, 0, 0);
    public static uint LandingSquadron(int player) => GenerateGameEntityId((byte)player, 3, 0, 0, 0);

    /// <summary>Members are numbered from 1.</summary>
    public static uint Member(uint squadron, int number) => squadron + ((uint)number << NumberInGroupShift);

    public Dictionary<string, object?> ToRoomProperties()
    {
        var keys = ConfigsTypesMapBuilder.BuildConfigsTypesKeysMap();
        object[] configs =
            [Mode, Teams, Loading, Time, Players, Ships, Vehicles, Weapons, Abilities, Health, Squadrons, Satellites, LandingZones];
        return configs.ToDictionary(
            config => keys[config.GetType()],
            object? (config) => SerializationExtensions.SerializeNonGeneric(config.GetType(), config));
    }

    /// <summary>Adds another launcher with one squadron to a player's ship.</summary>
    public void AddSquadron(uint squadron, int size, int launches, PawnType type, EquippedSocketType socket)
    {
        uint ship = Ship(squadron.GetShortPlayerId());
        List<uint> members = [.. Enumerable.Range(1, size).Select(number => Member(squadron, number))];
        Ships.Ships.Single(other => other.GameId == ship).ShipSockets.Add(new() { GameId = squadron, SocketType = socket });
        Squadrons.Squadrons.Add(new()
        {
            GameId = squadron,
            LauncherGameId = squadron,
            OwnerGameId = ship,
            SquadronParticipants = members,
            AmmunitionCount = launches,
            Landing = type == PawnType.Landing,
        });
        foreach (uint member in members)
        {
            Vehicles.Vehicles.Add(
                new() { GameId = member, VehicleItemId = $"sample_{type}", PawnType = type, EquippedSocketType = socket });
            Health.HealthInfos.Add(new() { GameId = member, MaxHealth = 100 });
        }
    }

    void AddPlayer(int player, bool isBot)
    {
        uint ship = Ship(player);
        string nickname = isBot ? $"Bot {player}" : $"Captain {player}";
        Players.Players.Add(new() { Id = UserId(player), Nickname = nickname, IsBot = isBot, Team = (byte)(player % 2), Ships = [ship] });
        Ships.Ships.Add(new() { GameId = ship, ShipItemId = "sample_ship", ShipSockets = [] });
        Health.HealthInfos.Add(new() { GameId = ship, MaxHealth = ShipHealth });
        Weapons.Weapons.Add(new() { GameId = Gun(player), OwnerGameId = ship, AmmunitionCount = -1 });
        Weapons.Weapons.Add(new()
        {
            GameId = Torpedoes(player),
            OwnerGameId = ship,
            AmmunitionCount = 3,
            ProjectileMaxHealth = 50,
            ProjectileLifeTime = 2.9f,
        });
        Abilities.Abilities.Add(new() { GameId = Repair(player), OwnerGameId = ship, AmmunitionCount = 2 });
        AddSquadron(AirSquadron(player), size: 2, launches: 4, PawnType.Airplane, EquippedSocketType.Vehicle);
        AddSquadron(LandingSquadron(player), size: 1, launches: 2, PawnType.Landing, EquippedSocketType.StraightLanding);
    }
}
