/*
 * Builds one fixed battle of ten players as serialized messages, so that rooms can replay it
 * without encoding anything themselves. The constructor sets up the room properties, then each
 * player's opening messages, then the shots, and last one acknowledgement for each snapshot id.
 * Messages must stay in time order, because ScriptedRoom.Feed stops at the first one that is not
 * yet due. The random numbers start from a fixed seed, so each run sends the same battle.
 */
namespace Zeph.Bench.Rooms;

/// <summary>What ten busy clients send, encoded beforehand so that only the room's work is measured.</summary>
sealed class BattleScript
{
    public const int Players = 10;

    const int ShotsPerSecond = 200;

    /// <summary>A room plays the script up to half a second late, so its hits wait between nothing and this long.</summary>
    const int FlightMs = 500;

    readonly MessageDataSerializer _Serializer = new();
    readonly int[] _LastPersistentIds = new int[Players];

    public BattleScript(int seconds)
    {
        var battle = new SampleBattle(Players, humans: Players);
        battle.Loading.StartMatchTimeoutMs = 0;
        // The match has to last for the whole script: in 300 seconds a ship takes about 3,000 hits
        // of at most 50, far below this health, and a player fires 6,000 shots.
        battle.Health.HealthInfos.ForEach(unit => unit.MaxHealth = 1e6f);
        battle.Weapons.Weapons.ForEach(weapon => weapon.AmmunitionCount = 100_000);
        RoomProperties = battle.ToRoomProperties();

        for (int player = 0; player < Players; player++)
        {
            Add(0, player, new DeliverySuccessfulMessage { MessageId = player + 1 });
            Add(0, player, new PlayerLoaded { PlayerId = UserIds[player] });
            Add(0, player, new SpawnSquadronMessage { AuthorId = (byte)player, SquadronToSpawn = SampleBattle.AirSquadron(player) });
        }

        var random = new SeededRandom(1);
        // Shots come 5 ms apart and go round the players: shot 23 falls at 115 ms and is number 2
        // of player 3.
        for (int shot = 0; shot < seconds * ShotsPerSecond; shot++)
            AddShot(shot * 1000 / ShotsPerSecond, shot % Players, shot / Players, ref random);
        SnapshotAcknowledgements =
            [.. Enumerable.Range(0, seconds * 25).Select(id => _Serializer.Pack(new SnapshotReceivedSuccess { SnapshotId = id }))];
    }

    public string[] UserIds { get; } = [.. Enumerable.Range(0, Players).Select(SampleBattle.UserId)];
    public Dictionary<string, object?> RoomProperties { get; }
    public List<(int Time, int Player, byte[] Bytes)> Messages { get; } = [];
    public byte[][] SnapshotAcknowledgements { get; }

    /// <summary>Once a second, each player's shot is a torpedo, which has health and so shifts the rows of the snapshots.</summary>
    void AddShot(int time, int player, int number, ref SeededRandom random)
    {
        bool onTheSecond = number % (ShotsPerSecond / Players) == 0;
        uint weapon = onTheSecond ? SampleBattle.Torpedoes(player) : SampleBattle.Gun(player);
        uint projectile = weapon + 1 + (uint)number % (GameEntityIdExtension.MaxProjectileId - 1);
        // An odd step round an even number of players lands on the other parity, so no one hits
        // themselves: player 3 with a draw of 4 gives 12 % 10 = 2.
        int enemy = (player + 1 + 2 * random.Range(0, Players / 2)) % Players;
        uint victim =
            random.Chance(0.5f) ? SampleBattle.Ship(enemy) : SampleBattle.Member(SampleBattle.AirSquadron(enemy), random.Range(1, 3));
        var place = 500 * random.InsideUnitSphere();
        var hit = new HitMessageData
        {
            ProjectileId = projectile,
            Position = place,
            ShootTimestamp = time,
            HitTimestamp = time + FlightMs,
            HitDamages = [new HitDamage { VictimId = victim, DamageAmount = random.Range(1f, 50f) }],
            DetonatedSector = HitMessageData.NoDetonation,
        };
        var shot = new ShootData { ProjectileId = projectile, Position = place, Rotation = place, ShootTimestamp = time };
        Add(time, player, new ShootMessage { Data = shot });
        Add(time, player, new HitMessage { Data = hit });
        if (onTheSecond)
            Add(time, player, new UpdateConnectedMessage { ShortPlayerId = (byte)player });
    }

    void Add(int time, int player, object message)
    {
        // Ids count from 1 for each player separately, and must be set before packing, as the
        // bytes are final.
        if (message is IPersistentMessage persistent)
            persistent.Id = ++_LastPersistentIds[player];
        Messages.Add((time, player, _Serializer.Pack(message)));
    }
}
