using Quill.Signals;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Hangar.Bay;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Models.Land;
using Zeph.Presentation;
using Zeph.Profile.Inventory;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.Hangar;

/// <summary>The ships in port, driven by the signals that the screens send.</summary>
public sealed class HangarTests : IDisposable
{
    const string Cruiser = "pawn_ship_cruiser_halvgard", Frigate = "pawn_ship_frigate_velnar", Submarine = "pawn_ship_submarine_undrelle";
    const string Carrier = "pawn_ship_carrier_empyrant", Escort = "pawn_satellite_lookwell_1";

    /// <summary>The most metres by which ships lag behind the places that they follow.</summary>
    const float Lag = 9;

    const string GunSlot = $"slot_{Frigate}_0", Gun = "weapon_cannon_m_hesker", OtherGun = "weapon_cannon_m_zarnet";

    readonly BootedGame _Game = new();

    World World => _Game.World;

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void A_new_ship_takes_the_oldest_place_that_is_not_looked_at_and_leaves_nothing_of_the_old_one()
    {
        string first = _Game.Get<ShipService>().CurrentShipId!;
        string cruiser = _Game.Give(Cruiser);
        string frigate = _Game.Give(Frigate);
        string submarine = _Game.Give(Submarine);
        Assert.True(_Game.Get<ShipSlotsEquipmentService>().EquipItemToSlot($"slot_{Cruiser}_5", _Game.Give(Escort)));
        ShowOneByOne(cruiser, frigate, first, submarine);
        Assert.Equivalent((string[])[Submarine, Frigate, _Game.ModelOf(first)], Pawns(), strict: true);

        string[] round = [cruiser, first, frigate, submarine];
        ShowOneByOne([.. round, .. round, .. round]);
        int entities = World.EntityCount;
        ShowOneByOne([.. round, .. round, .. round]);
        Assert.Equal(entities, World.EntityCount);
    }

    [Fact]
    public void Of_ships_that_are_asked_for_in_one_frame_only_those_appear_that_keep_their_place()
    {
        foreach (string model in (string[])[Cruiser, Frigate, Submarine, Carrier])
            Fire(new SelectShopShipSignal(model, AddToHistory: true));
        _Game.Wait();

        Assert.Equivalent((string[])[Carrier, Submarine, _Game.Get<ShipService>().CurrentShipTemplateId], Pawns(), strict: true);
        Assert.Equal(Carrier, _Game.LookedAt);
        var anchored = World.Get<TransformData>(World.First<CameraTargetTag>()).Position.XZ();
        _Game.Wait(3);
        Assert.InRange(Vector2.Distance(anchored, World.Get<TransformData>(World.First<CameraTargetTag>()).Position.XZ()), 0, 0.1f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(20)]
    public void Guns_that_are_tried_in_quick_succession_leave_one_group_with_the_last(int framesBetween)
    {
        string ship = _Game.Give(Frigate);
        ShowOneByOne(ship);
        string own = _Game.WeaponsShown(slot: 0)[0];

        // Their templates are entities too, and stay.
        _Game.Get<EntityResourceLoader>().LoadEntityPrefab(PrefabPaths.Weapons + Gun);
        _Game.Get<EntityResourceLoader>().LoadEntityPrefab(PrefabPaths.Weapons + OtherGun);
        int entities = World.EntityCount;

        foreach (string gun in (string[])[Gun, OtherGun, OtherGun, Gun])
        {
            Fire(new EquipItemToSlotSignal(ship, gun, GunSlot));
            _Game.App.Step(framesBetween);
        }

        _Game.App.Step(3);
        Assert.Equal(Gun, Assert.Single(_Game.WeaponsShown(slot: 0).Distinct()));
        Assert.Equal(Gun, _Game.LookedAt);

        Fire(new EquipItemToSlotSignal(ship, own, GunSlot));
        _Game.Wait(1.5f);
        Assert.Equal(entities, World.EntityCount);
    }

    [Fact]
    public void A_ship_may_go_while_the_gun_that_was_taken_off_it_still_fades()
    {
        string[] others = [_Game.Give(Cruiser), _Game.Give(Submarine), _Game.Give(Carrier)];
        string ship = _Game.Give(Frigate);
        ShowOneByOne(ship);

        Fire(new EquipItemToSlotSignal(ship, Gun, GunSlot));
        ShowOneByOne(others);
        _Game.Wait(1.5f);

        Assert.Equal(Carrier, _Game.LookedAt);
        Assert.Empty(World.GetEntities<HideSocketGroupTag>());
    }

    [Fact]
    public void An_escort_comes_and_goes_with_its_slot_and_the_camera_follows()
    {
        string ship = _Game.Give(Carrier), slot = $"slot_{Carrier}_6";
        ShowOneByOne(ship);
        int launchers = World.GetEntities<PawnLauncher>().Count;

        Fire(new EquipItemToSlotSignal(ship, Escort, slot));
        _Game.Wait();
        Assert.Equal(Escort, _Game.LookedAt);

        Fire(new EquipItemToSlotSignal(ship, null, slot));
        _Game.Wait();
        Assert.Equal(Carrier, _Game.LookedAt);
        Assert.Empty(World.GetEntities<SatelliteTag>());
        Assert.Equal(launchers, World.GetEntities<PawnLauncher>().Count);
    }

    [Fact]
    public void An_escort_stays_to_starboard_of_her_ship_where_the_camera_has_room()
    {
        const string Destroyer = "pawn_ship_destroyer_ithrakar";
        string ship = _Game.Give(Destroyer);
        ShowOneByOne(ship);
        Fire(new EquipItemToSlotSignal(ship, Escort, $"slot_{Destroyer}_6"));
        _Game.Wait(60);

        var escort = World.First<SatelliteTag>();
        var leader = World.Get<WorldMatrix>(World.Get<SatelliteSourceData>(escort).DataSourceEntity);
        Assert.True(Vector3.Dot(World.Get<TransformData>(escort).Position - leader.Position, leader.Right) > 0);
    }

    [Fact]
    public void A_camouflage_paints_hull_and_weapons_of_its_own_ship_alone()
    {
        const string Camouflage = "camo_comet_trail";
        var item = ItemCatalogue.Shipped.Get<CamouflageItem>(Camouflage);
        string ship = _Game.Give(Frigate), slot = $"slot_{Frigate}_camo";
        ShowOneByOne(ship);

        Fire(new EquipItemToSlotSignal(ship, Camouflage, slot));
        Fire(new EquipItemToSlotSignal(ship, Gun, GunSlot));
        _Game.Wait();
        Assert.Equal(item.WeaponPaint, _Game.PaintOf(World.First<CameraTargetTag>()));
        Assert.Equal([null, item.Paint], World.GetEntities<MainPawnTag>().Select(_Game.PaintOf));
        Assert.Single(_Game.App.Stage.FindAll<BaseCustomCamouflage>());

        Fire(new EquipItemToSlotSignal(ship, null, slot));
        _Game.App.Step();
        Assert.Empty(_Game.App.Stage.FindAll<BaseCustomCamouflage>());
        Assert.All(_Game.App.Stage.FindAll<ModelView>(), model => Assert.Null(model.Camouflage));
    }

    [Fact]
    public void The_route_keeps_clear_of_the_land_and_the_anchorages()
    {
        const float Draught = 2, Berth = 22;
        const int Samples = 300;
        var route = _Game.Get<SplineCurveController>().Spline;
        var terrain = MapLayout.Load("port").Terrain;

        foreach (var place in Enumerable.Range(0, Samples).Select(i => route.PositionAt((float)i / Samples).XZ()))
        {
            Vector2[] around = [new(Berth, 0), new(-Berth, 0), new(0, Berth), new(0, -Berth)];
            Assert.All(around, offset => Assert.True(terrain.HeightAt(place + offset) < -Draught, $"Land near {place}"));
        }
    }

    [Theory]
    [InlineData(Carrier, Submarine)]
    [InlineData("pawn_ship_wingship_strixalle", "pawn_ship_hovercraft_skimmard")]
    public void Ships_of_all_kinds_keep_their_places_in_the_line(string second, string third)
    {
        string ship = _Game.Give(second);
        ShowOneByOne(ship, _Game.Give(third));
        if (second == Carrier)
            Fire(new EquipItemToSlotSignal(ship, Escort, $"slot_{Carrier}_6"));

        _Game.Wait(100);

        var places = _Game.Get<OwnedSpawnPoints>().Points;
        foreach (var pawn in World.GetEntities<SpawnPointData>())
        {
            var place = places[World.Get<SpawnPointData>(pawn).Index];
            var leader = World.TryGet(pawn, out SatelliteSourceData source)
                ? World.Get<WorldMatrix>(source.DataSourceEntity).TransformPoint(
                    World.Buffer<SatelliteRelativePositionElement>(source.DataSourceEntity)[0].Offset)
                : place.Position;
            float off = Vector2.Distance(World.Get<TransformData>(pawn).Position.XZ(), (leader - place.Forward * Lag).XZ());
            Assert.True(off < 6, $"{World.Get<ItemIdData>(pawn).ItemId} is {off} m off its place");
            Assert.InRange(World.Get<BodyVelocity>(pawn).Linear.XZ().Length(), 1.1f, 1.7f);
        }
    }

    List<string> Pawns() => World.GetEntities<PawnTypeData>().ConvertAll(pawn => World.Get<ItemIdData>(pawn).ItemId);

    void Fire<T>(T signal) => _Game.Get<SignalBus>().FireSignal(signal);

    void ShowOneByOne(params string[] shipIds)
    {
        foreach (string shipId in shipIds)
        {
            Fire(new SelectOwnedShipSignal(shipId, AddToHistory: true, ShowCamera: true));
            _Game.App.Step(5);
        }
    }
}
