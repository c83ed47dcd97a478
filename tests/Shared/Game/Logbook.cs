using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Signals;
using Vantor.Entities;
using VantorDI;
using Zeph.Abilities;
using Zeph.Air;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Physics;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.Bots;

/// <summary>What one ship did in a battle.</summary>
public sealed class ShipRecord
{
    public required ShipItem Item { get; init; }
    public required byte Team { get; init; }
    public required bool IsPlayers { get; init; }

    public double SecondsAfloat { get; set; }
    public bool IsSunk { get; set; }

    /// <summary>Where it first lay aground or idle for <see cref="Logbook.IdleSeconds"/>, if it did.</summary>
    public Vector2? IdleAt { get; set; }

    /// <summary>Where it first went to and fro for <see cref="Logbook.LoiterSeconds"/> without firing, if it did.</summary>
    public Vector2? LoiteredAt { get; set; }

    public bool HasTouchedLand { get; set; }
    public bool HasTouchedFriend { get; set; }
    public bool HasDived { get; set; }
    public bool HasUsedAbility { get; set; }

    /// <summary>Shots of the weapons that its captain and its units fire, by class.</summary>
    public Dictionary<string, int> Shots { get; } = [];

    /// <summary>Damage to enemy ships, by the class of the weapon.</summary>
    public Dictionary<string, float> Damage { get; } = [];

    /// <summary>The record of each of its weapons and units, by name and tier.</summary>
    public Dictionary<string, ItemRecord> Items { get; } = [];

    public float DamageToFriends { get; set; }

    /// <summary>One record for each launch of an aircraft.</summary>
    public List<AircraftRecord> Aircraft { get; } = [];
}

/// <summary>What one weapon or unit of a ship did.</summary>
public sealed class ItemRecord
{
    /// <summary>Shots of a weapon, or launches of a squadron, however many fly in it.</summary>
    public int Uses { get; set; }

    /// <summary>To enemy ships.</summary>
    public float Damage { get; set; }
}

/// <summary>The fate of one aircraft.</summary>
/// <param name="Name">Of its kind, whatever the tier.</param>
public sealed record AircraftRecord(string Name)
{
    /// <summary>Where it flew into land or sea with its health whole, if it did.</summary>
    public Vector3? CrashedUnhitAt { get; set; }
}

/// <summary>
/// Watches the ships of a battle. It must be created before the systems get their services, so that it receives damage as they do.
/// </summary>
public sealed class Logbook : IDamageStatistics
{
    public const int IdleSeconds = 30;

    /// <summary>A ship that stays within this many metres of one place is idle.</summary>
    const float IdleRadius = 6;

    /// <summary>
    /// A ship that stays within <see cref="LoiterRadius"/> for this long, and neither fires nor launches, is of no use either.
    /// </summary>
    public const int LoiterSeconds = 60;
    const float LoiterRadius = 35;

    const string DroneClass = "Pawn_Kamikaze";

    readonly Container _Container;
    readonly World _World;
    readonly IDamageStatistics? _Statistics;
    readonly SortedList<byte, Watched> _Ships = [];
    readonly Dictionary<Entity, AircraftRecord> _Aircraft = [];

    /// <summary>By game id, even after their end: their shots may still hit.</summary>
    readonly Dictionary<uint, UnitItem> _Units = [];
    double _Start, _LastDamage;

    public Logbook(Container container)
    {
        _Container = container;
        _World = container.Require<World>();
        _Statistics = container.Resolve<IDamageStatistics>();
        container.RegisterInstance<IDamageStatistics>(this);
        var signals = container.Require<SignalBus>();
        signals.Subscribe<ShootData>(OnShot, this);
        signals.Subscribe<LaunchKamikazeMessageData>(launch => CountShot(launch.KamikazeId, DroneClass), this);
        signals.Subscribe<SpawnSignal>(OnSpawn, this);
        signals.Subscribe<CollisionDeadPawnSignal>(OnCrash, this);
    }

    public double Seconds => Clock.Current.GameTime - _Start;

    public IReadOnlyList<ShipRecord> Ships => [.. _Ships.Values.Select(ship => ship.Record)];

    /// <summary>The longest time in which no ship was hurt by an enemy.</summary>
    public double LongestLull { get; private set; }

    /// <summary>Must be called when the countdown is over.</summary>
    public void Open()
    {
        _Start = Clock.Current.GameTime;
        foreach (var ship in _World.Each<MainPawnTag, GameEntityId>())
        {
            byte player = _World.Get<GameEntityId>(ship).Id.GetShortPlayerId();
            _Ships[player] = new Watched(ship, new ShipRecord
            {
                Item = ShipRoster.Find(_World.Get<ItemIdData>(ship).ItemId)!,
                Team = _World.Get<TeamData>(ship).TeamID,
                IsPlayers = _Container.Require<PlayerIdsService>().IsLocal(player),
            });
        }

        foreach (uint escort in _Units.Keys)
            CountLaunch(escort);
    }

    /// <summary>Must be called after every frame.</summary>
    public void Watch()
    {
        LongestLull = Math.Max(LongestLull, Seconds - _LastDamage);
        for (int i = 0; i < _Ships.Count; i++)
        {
            var ship = _Ships.GetValueAtIndex(i);
            ship.Record.IsSunk |= !_World.IsLiving(ship.Entity);
            if (!ship.Record.IsSunk)
                Watch(ship);
        }
    }

    /// <summary>A hash of the place, heading and health of every ship that is still there, to the last bit.</summary>
    public uint HashOfState()
    {
        ulong hash = 0;
        foreach (var ship in _Ships.Values.Select(watched => watched.Entity).Where(_World.Has<HealthData>))
        {
            var pose = _World.Get<TransformData>(ship);
            foreach (float value in new[] { pose.Position.X, pose.Position.Z, pose.Rotation.Y, _World.Get<HealthData>(ship).RawHealth })
                hash = SeededRandom.Mix(hash + BitConverter.SingleToUInt32Bits(value));
        }

        return (uint)hash;
    }

    public void AddDamage(uint targetGameId, uint dealerSourceId, float damage)
    {
        _Statistics?.AddDamage(targetGameId, dealerSourceId, damage);
        if (damage >= 0 || RecordOf(dealerSourceId) is not { } dealer || RecordOf(targetGameId) is not { } victim)
            return;
        if (dealer.Team == victim.Team)
        {
            dealer.DamageToFriends -= damage;
            return;
        }

        if (!_World.Has<MainPawnTag>(_World.Find<GameEntityId>(targetGameId)))
            return;

        var source = WeaponOf(dealerSourceId);
        string weapon = _World.Has<KamikazeTag>(source) ? DroneClass : ClassOf(source);
        _LastDamage = Seconds;
        dealer.Damage[weapon] = dealer.Damage.GetValueOrDefault(weapon) - damage;
        Tally(dealer, dealerSourceId, damage: -damage);
    }

    public void AddHit(uint targetGameId, uint hitSourceId) => _Statistics?.AddHit(targetGameId, hitSourceId);

    public void AddCrit(byte shortPlayerId) => _Statistics?.AddCrit(shortPlayerId);

    public void AddStatusEffect(StatusEffectType type, byte shortPlayerId) => _Statistics?.AddStatusEffect(type, shortPlayerId);

    void Watch(Watched ship)
    {
        var record = ship.Record;
        var place = _World.Get<TransformData>(ship.Entity).Position.XZ();
        if (ship.Idle.SecondsWithin(IdleRadius, place, Seconds) >= IdleSeconds)
            record.IdleAt ??= place;
        if (ship.Loitering.SecondsWithin(LoiterRadius, place, Seconds) >= LoiterSeconds)
            record.LoiteredAt ??= place;
        foreach (var contact in _World.Bodies.Contacts)
        {
            if (contact.A == ship.Entity)
                NoteContact(record, contact.B, contact.CategoryB);
            else if (contact.B == ship.Entity)
                NoteContact(record, contact.A, contact.CategoryA);
        }

        record.SecondsAfloat = Seconds;
        record.HasDived |= _World.TryGet(ship.Entity, out ShipDiveData diving) && diving.IsUnderWater;
        foreach (var ability in _World.Buffer<AbilityElementData>(ship.Entity))
            record.HasUsedAbility |= _World.Has<ActiveAbility>(ability.Entity) && !_World.Has<PassiveAbilityTag>(ability.Entity);
    }

    void NoteContact(ShipRecord ship, Entity other, uint category)
    {
        ship.HasTouchedLand |= category == PhysicsCategoryConfig.Ground;
        ship.HasTouchedFriend |= _World.Has<MainPawnTag>(other) && _World.IsLiving(other)
            && _World.Get<TeamData>(other).TeamID == ship.Team;
    }

    void OnShot(ShootData shot)
    {
        var weapon = WeaponOf(shot.ProjectileId);
        if (!shot.IsFakeShot && !_World.Has<AutoFireWeaponTag>(weapon))
            CountShot(shot.ProjectileId, ClassOf(weapon));
    }

    void CountShot(uint sourceId, string weaponClass)
    {
        if (!_Ships.TryGetValue(sourceId.GetShortPlayerId(), out var ship))
            return;
        ship.Record.Shots[weaponClass] = ship.Record.Shots.GetValueOrDefault(weaponClass) + 1;
        if (!_Units.ContainsKey(sourceId.GetPawnId()))
            Tally(ship.Record, sourceId, uses: 1);
        ship.Loitering.Since = Seconds;
    }

    void CountLaunch(uint unitId)
    {
        if (unitId.GetNumberInGroup() == 1 && RecordOf(unitId) is { } ship)
            Tally(ship, unitId, uses: 1);
    }

    void OnSpawn(SpawnSignal spawn)
    {
        if (ItemCatalogue.Shipped.FindAnyTier(spawn.ItemId) is UnitItem unit)
        {
            _Units[spawn.GameId.GetPawnId()] = unit;
            CountLaunch(spawn.GameId);
        }

        if (!_World.IsAircraft(spawn.Entity) || RecordOf(spawn.GameId) is not { } ship)
            return;
        _Ships[spawn.GameId.GetShortPlayerId()].Loitering.Since = Seconds;
        var item = (UnitItem)ItemCatalogue.Shipped.FindAnyTier(spawn.ItemId)!;
        var aircraft = new AircraftRecord(item.MainItemId);
        ship.Aircraft.Add(aircraft);
        _Aircraft[spawn.Entity] = aircraft;
    }

    void OnCrash(CollisionDeadPawnSignal crash)
    {
        if (!_World.IsLiving(crash.Entity))
            return;
        var health = _World.Get<HealthData>(crash.Entity);
        if (health.RawHealth >= health.MaxHealth && _Aircraft.TryGetValue(crash.Entity, out var aircraft))
            aircraft.CrashedUnhitAt ??= _World.Get<TransformData>(crash.Entity).Position;
    }

    ShipRecord? RecordOf(uint gameId) => _Ships.GetValueOrDefault(gameId.GetShortPlayerId())?.Record;

    void Tally(ShipRecord ship, uint sourceId, int uses = 0, float damage = 0)
    {
        var weapon = WeaponOf(sourceId);
        Item? source = _Units.GetValueOrDefault(sourceId.GetPawnId());
        if (source is null && _World.Has<FiredProjectileData>(weapon))
            source = ItemCatalogue.Shipped.Find(_World.Get<ItemIdData>(weapon).ItemId);
        if (source is null)
            return;

        if (!ship.Items.TryGetValue(source.Name, out var record))
        {
            record = new ItemRecord();
            ship.Items.Add(source.Name, record);
        }

        record.Uses += uses;
        record.Damage += damage;
    }

    Entity WeaponOf(uint gameId) => _World.Find<GameEntityId>(gameId.GetWeaponId());

    string ClassOf(Entity weapon) => _World.Has<FiredProjectileData>(weapon)
        ? $"{ItemCatalogue.Shipped.Get<WeaponItem>(_World.Get<ItemIdData>(weapon).ItemId).Definition.EquipmentSlotType}"
        : "Other";

    sealed record Watched(Entity Entity, ShipRecord Record)
    {
        public Stay Idle { get; } = new();
        public Stay Loitering { get; } = new();
    }

    sealed class Stay
    {
        /// <summary>The last place that was left behind.</summary>
        Vector2 _Mark;

        public double Since { get; set; }

        public double SecondsWithin(float radius, Vector2 place, double now)
        {
            if (Vector2.Distance(place, _Mark) > radius)
            {
                _Mark = place;
                Since = now;
            }

            return now - Since;
        }
    }
}
