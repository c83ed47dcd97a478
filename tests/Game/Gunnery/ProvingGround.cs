using Quill.Composition;
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Matchmaking;
using Vantor.Bodies;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Air.Helicopters;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Profile.Inventory;
using Zeph.Projectiles;
using Zeph.Startup;
using Zeph.Toolbox;
using Zeph.Weapons;

namespace Zeph.Tests.Gunnery;

/// <summary>
/// A match on the real room in which the player's ship has one armed weapon, and an enemy frigate lies broadside on to the east. The test
/// acts as the player: it points the camera and presses the key. Everything random about a hit is removed.
/// </summary>
sealed class ProvingGround : IDisposable
{
    /// <summary>Metres at which the two ships see each other before either has fired.</summary>
    public const float Visibility = 170;

    const int Opponent = 1;
    const float OpenWater = -260, East = 90, EyeHeight = 10;

    /// <summary>The frigate has a helicopter to shoot at, and rockets on its port side to shoot down.</summary>
    const string Frigate = "velnar";

    /// <summary>A light rocket: against a ship's rocket, the weakest point defence should have no better than an even chance.</summary>
    const string LightRocket = "weapon_pawn_missile_ikarnet";

    /// <summary>The ship whose fore turret stands in for aircraft and landed vehicles, which carry their weapons themselves.</summary>
    const string StandIn = "pawn_ship_destroyer_tarrick";

    /// <param name="distance">Metres between the two ships.</param>
    public ProvingGround(WeaponItem weapon, float distance, int framesASecond)
    {
        var (ship, slot) = MountOf(weapon);
        Battle = new TestBattle(new StartOptions(FirstContext.TestDrive), seed: 1, framesASecond,
            new PlacedShip(ship.Id, -distance / 2, OpenWater, East - slot.Sockets[0].Yaw) { Refit = Fit(slot.SlotType, weapon.Id) },
            new PlacedShip(Frigate, distance / 2, OpenWater, Team: 1) { Refit = Fit(EquipmentSlotType.GuidedMissile, LightRocket) });

        Target = Enemy;
        Weapon = World.ItemsOf(Battle.OwnShip).First(item => World.Get<ItemIdData>(item).ItemId == weapon.Id);
        foreach (var item in World.ItemsOf(Battle.OwnShip).Concat(World.ItemsOf(Enemy)).Where(item => item != Weapon))
            Disarm(item);
        RemoveChance(Weapon, Enemy);
        Select(Weapon);
        Battle.Get<CameraUpdatePoint>().OnUpdate += PointCamera;
    }

    public TestBattle Battle { get; }
    public World World => Battle.World;
    public Entity Enemy => Battle.Ship(Opponent);
    public Entity Weapon { get; }

    /// <summary>The entity at which the camera looks.</summary>
    public Entity Target { get; private set; }

    public Control FireKey => Battle.App.Input[Key.Space];

    public uint IdOf(Entity entity) => World.Get<GameEntityId>(entity).Id;

    /// <summary>The health that the room has counted.</summary>
    public float HealthOf(uint gameId) =>
        Battle.Room.Require<Quill.Referee.Damage.HealthService>().TryGetDamagableState(gameId, out var state) ? state.HealthAmount : 0;

    /// <summary>Makes the room launch the enemy's helicopter, and holds it in the air over the enemy, crossing at this speed.</summary>
    public void FlyHelicopter(float height, float speed)
    {
        var squadron = Battle.Get<SquadronConfig>().Squadrons.First(listed => listed.GameId.GetShortPlayerId() == Opponent);
        var launch = new SpawnSquadronMessage { AuthorId = Opponent, SquadronToSpawn = squadron.GameId };
        Battle.Get<IMessageSender>().SendMessage(launch, reliable: true);
        Battle.RunUntil(() => !World.Find<GameEntityId>(squadron.SquadronParticipants[0]).IsNull, limitSeconds: 3);
        Battle.Wait(0.2);

        var helicopter = World.Find<GameEntityId>(squadron.SquadronParticipants[0]);
        Target = helicopter;
        RemoveChance(Weapon, helicopter);
        foreach (var pilot in World.Systems.All.Where(system => system.GetType().Namespace == typeof(HelicopterMoveSystem).Namespace))
            pilot.Enabled = false;
        World.Get<BodyData>(helicopter) = World.Get<BodyData>(helicopter) with { GravityFactor = 0, LinearDamping = 0 };
        World.Place(helicopter, new TransformData(World.PositionOf(Enemy) + new Vector3(0, height, -2 * speed)));
        World.Add(helicopter, new BodyVelocity(Vectors.Forward * speed));
    }

    /// <summary>Makes the enemy lock on to the player and launch one rocket.</summary>
    /// <returns>The rocket, which is the target from now on.</returns>
    public Entity LaunchRocket()
    {
        var launcher = World.ItemsOf(Enemy).Last(World.Has<RocketLauncherTag>);
        World.Get<WeaponMagasinData>(launcher).CurrentMagasin = 1;
        Select(launcher);
        World.Get<SightData>(Enemy) = Sight(EyeOf(Enemy), Battle.OwnShip);
        World.Get<FireData>(Enemy).Fire = true;
        Battle.RunUntil(World.Any<RocketProjectileTag>, limitSeconds: 10);
        Target = World.First<RocketProjectileTag>();
        return Target;
    }

    public void Dispose() => Battle.Dispose();

    /// <summary>A ship that has the weapon by default, or else one with a slot for it.</summary>
    static (ShipItem Ship, ShipSlot Slot) MountOf(WeaponItem weapon)
    {
        var standIn = (ShipItem)ItemCatalogue.Shipped.Find(StandIn)!;
        var mounts = from ship in ItemCatalogue.Shipped.All<ShipItem>()
                     from slot in ship.Slots
                     where slot.SlotType == weapon.Definition.EquipmentSlotType && slot.DefaultItem is not null
                     orderby slot.DefaultItem != weapon.Id
                     select (ship, slot);
        return mounts.FirstOrDefault((standIn, standIn.Slots[0]));
    }

    static Action<EquippedShip> Fit(EquipmentSlotType slot, string itemId) => ship =>
    {
        var slots = CompositionRoot.Container.Require<ShipSlotsEquipmentService>();
        ship.Equipment.EquipmentItems.First(item => slots.GetEquipmentSlotType(item.SlotId) == slot).ItemData.ItemId = itemId;
    };

    Vector3 EyeOf(Entity ship) => World.PositionOf(ship) + Vectors.Up * EyeHeight;

    SightData Sight(Vector3 eye, Entity target)
    {
        var look = Rotations.Look(World.Get<WorldMatrix>(target).TransformPoint(World.Get<AimRailData>(target).LocalMidPoint) - eye);
        return new SightData { Position = eye, Forward = look.Forward(), Right = look.Right(), Up = look.Up() };
    }

    void Select(Entity weapon) =>
        World.CreateSelectedSocketGroupEntity(World.Get<SocketGroupId>(World.OwnerOf(weapon)).Id, IdOf(World.CarrierOf(weapon)));

    void Disarm(Entity item)
    {
        World.Get<AmmunitionData>(item) = default;
        if (World.Has<WeaponMagasinData>(item))
            World.Get<WeaponMagasinData>(item).CurrentMagasin = 0;
    }

    void RemoveChance(Entity weapon, Entity target)
    {
        World.Get<AmmoDetonationSourceData>(weapon).Chance = 0;
        World.Buffer<StatusEffectSourceData>(weapon).Clear();
        World.Get<RicochetChanceData>(target).Chance = 0;
    }

    void PointCamera()
    {
        if (!World.Has<WorldMatrix>(Target) || Battle.OwnShip.IsNull)
            return;

        // A heavy rocket is aimed from high above, where the camera already is.
        ref var camera = ref World.Singleton<CameraInfo>();
        var eye = World.Has<HeavyRocketData>(Weapon) ? camera.Position : EyeOf(Battle.OwnShip);
        var sight = Sight(eye, Target);
        camera = new() { Position = sight.Position, Forward = sight.Forward, Right = sight.Right, Up = sight.Up };
    }
}
