using Quill.Composition;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Matchmaking;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Hud.Weapons;
using Zeph.Lifecycle;
using Zeph.Models.Land;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Cameras;
using Zeph.Startup;
using Zeph.Weapons;

namespace Zeph.Tests.Landings;

/// <summary>
/// A battle in which the player's landing ship lies off a zone with its stern to the beach, carrying one kind of vehicle both in
/// its dock and under its helicopters. An enemy ship lies further out and does nothing, nor does a far ally, who keeps the
/// match going should the player be sunk.
/// </summary>
sealed class Beachhead : IDisposable
{
    /// <summary>Degrees by which the camera looks up.</summary>
    const float BelowLevel = -8;

    /// <param name="offshore">Metres from the zone to the ship.</param>
    /// <param name="turned">Degrees by which the ship's stern points past the beach.</param>
    public Beachhead(
        string vehicle = "pawn_landing_bolgard_1", Scenes map = Scenes.map_1_archipelago, int zone = 0, int framesASecond = 30,
        float offshore = 48, float turned = 0, string ship = "farrowmar", string enemyShip = "velnar")
    {
        Zone = LayoutOf(map).LandingZones[zone];
        var own = Zone.Site.Moved(new Vector2(0, offshore)).Place;
        var enemy = Zone.Site.Moved(new Vector2(22, 98)).Place;
        var ally = LayoutOf(map).Fleets[0].Place;
        Battle = new TestBattle(new StartOptions(FirstContext.TeamBattle) { Map = map }, seed: 1, framesASecond,
            new PlacedShip(ship, own.X, own.Y, Zone.Heading + turned) { Refit = equipped => Load(equipped, vehicle) },
            new PlacedShip(enemyShip, enemy.X, enemy.Y, Zone.Heading + 90, Team: 1),
            new PlacedShip("tarrick", ally.X, ally.Y));
        Battle.Get<AIService>().UnregisterPlayerAI(1);
        Battle.Get<AIService>().UnregisterPlayerAI(2);
        Ship = Battle.OwnShip;
        foreach (var gun in World.PartsOf(Ship).Concat(World.PartsOf(Battle.Ship(1))).Where(World.Has<WeaponMagasinData>).Where(IsNoLauncher))
        {
            World.Get<AmmunitionData>(gun) = default;
            World.Get<WeaponMagasinData>(gun).CurrentMagasin = 0;
        }

        Battle.Wait(0.5);
    }

    public TestBattle Battle { get; }
    public World World => Battle.World;
    public LandingZone Zone { get; }
    public Entity Ship { get; }
    public Entity Controlled => World.First<LocalPlayerControlTag>();
    public uint DockSquadron => World.Get<GameEntityId>(World.First(Query.All<StraightLandingTag, PawnLauncher>())).Id;
    public List<Entity> Vehicles => Living<LandingVehicleTag>();
    public List<Entity> Helicopters => Living<HelicopterMovementData>();

    public List<LandingPointData> HeldPoints =>
        World.GetEntitiesData<LandingPointData>().FindAll(point => point.SquadronId != 0);

    public static MapLayout LayoutOf(Scenes map) => ContentFiles.Shipped.Read<MapLayout>($"{MapLayout.Folder}/{map}");

    /// <summary>What the screen says of a unit's first weapon.</summary>
    public WeaponFace FaceOf(Entity unit) => WeaponFace.Of(World, unit, World.Buffer<SocketGroupElementData>(unit)[0].Entity, icon: "");

    /// <summary>Selects the dock, looks at the zone and fires, as the player would.</summary>
    public void SendCraft(Action? meanwhile = null)
    {
        AimCraft();
        Fire(meanwhile);
    }

    public void AimCraft()
    {
        Select(Ship, World.Has<StraightLandingTag>);
        LookAtZone();
    }

    /// <summary>Launches the transports; the player controls their leader when this returns.</summary>
    public void LiftOff()
    {
        Select(Ship, World.Has<LandingMotherShipPawnLauncherGroup>);
        Fire();
        Battle.RunUntil(() => Helicopters.Contains(Controlled), limitSeconds: 3);
    }

    /// <summary>Flies the transports to where they can reach the zone.</summary>
    public void Approach()
    {
        Battle.App.Input[Key.W].Press();
        Battle.RunUntil(() => LookAtZone() < 40, limitSeconds: 60);
        Battle.App.Input[Key.W].Release();
        Battle.Wait(0.5);
    }

    /// <returns>Metres to the zone.</returns>
    public float LookAtZone()
    {
        var way = Zone.Site.Position - World.PositionOf(Controlled);
        Look(way);
        return way.Length();
    }

    public void LookToSea(float elevation = BelowLevel)
    {
        Look(World.PositionOf(Controlled) - Zone.Site.Position, elevation);
        Battle.Wait(0.2);
    }

    public void FlyIn()
    {
        Approach();
        Fire();
        Battle.RunUntil(() => Helicopters.TrueForAll(World.Has<OnLandingTask>), limitSeconds: 2);
    }

    public void LandBothWays()
    {
        SendCraft();
        LiftOff();
        FlyIn();
        Battle.RunUntil(() => World.Count<LandingGroupTag>() == 2, limitSeconds: 40);
        WaitUntilDeployed();
    }

    /// <param name="meanwhile">Runs in the frame in which the key goes down.</param>
    public void Fire(Action? meanwhile = null)
    {
        Battle.Wait(0.5);
        meanwhile?.Invoke();
        Battle.Hold(Key.Space, 0.2);
    }

    /// <summary>Destroys the unit as if the enemy had shot it.</summary>
    public void Destroy(Entity unit)
    {
        Battle.Hurt(unit);
        Battle.RunUntil(() => !World.IsLiving(unit), limitSeconds: 3);
    }

    public void WaitUntilDeployed() =>
        Battle.RunUntil(() => Vehicles is [_, ..] vehicles && vehicles.TrueForAll(World.Has<LandingReady>), limitSeconds: 60);

    public void Dispose() => Battle.Dispose();

    static void Load(EquippedShip ship, string vehicle)
    {
        var slots = CompositionRoot.Container.Require<ShipSlotsEquipmentService>();
        foreach (var item in ship.Equipment.EquipmentItems)
        {
            if (slots.GetEquipmentSlotType(item.SlotId) == EquipmentSlotType.Landing)
                item.ItemData.ItemId = vehicle;
        }
    }

    bool IsNoLauncher(Entity item) => !World.Has<PawnLauncher>(item);

    List<Entity> Living<T>() where T : IEntityData => [.. World.Each<T, GameEntityId>().ToList().Where(World.IsLiving)];

    void Select(Entity pawn, Func<Entity, bool> isWanted)
    {
        var group = World.Buffer<SocketGroupElementData>(pawn).Select(element => element.Entity).First(isWanted);
        World.CreateSelectedSocketGroupEntity(World.Get<SocketGroupId>(group).Id, World.Get<GameEntityId>(pawn).Id);
        Battle.Wait(0.5);
    }

    void Look(Vector3 way, float elevation = BelowLevel) =>
        Battle.Get<IActiveCameraArm>().ActiveCameraArm!.ApplyCameraData(way.WithY(0).Normalized(), elevation);
}
