using Quill.Protocol;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Lifecycle;
using Zeph.Models.Land;
using Zeph.Signals;
using Zeph.Tests.Air;

namespace Zeph.Tests.Landings;

public sealed class EveryLandingUnitAt60FramesTests() : EveryLandingUnitTests(framesASecond: 60);

public sealed class EveryLandingUnitAt20FramesTests() : EveryLandingUnitTests(framesASecond: 20);

/// <summary>Every helicopter and landing vehicle of the catalogue, from the player's key to the damage done.</summary>
public abstract class EveryLandingUnitTests(int framesASecond)
{
    public static TheoryData<string> Helicopters => Units(stats => stats is { PawnSubtype: PawnSubtype.Helicopter });

    public static TheoryData<string> Vehicles => Units(stats => stats is { PawnType: PawnType.Landing });

    [Theory, MemberData(nameof(Helicopters))]
    public void Helicopters_that_the_player_launches_and_leaves_find_the_enemy_and_hurt_it(string id)
    {
        using var sortie = new Sortie(id, framesASecond);
        float health = sortie.Battle.HealthOf(1);

        sortie.Launch();
        sortie.ReturnToShip();

        sortie.Battle.RunUntil(() => sortie.Battle.HealthOf(1) < health, limitSeconds: 45);
        Assert.Equal(ItemCatalogue.Shipped.Get<UnitItem>(id).Stats.SquadronSize, sortie.Units.Count);
    }

    [Theory, MemberData(nameof(Vehicles))]
    public void Vehicles_come_ashore_by_sea_and_by_air_and_each_of_them_hits_the_enemy(string id)
    {
        using var beach = new Beachhead(id, framesASecond: framesASecond);
        var hits = beach.Battle.Collect<DamageSignal>();

        beach.LandBothWays();

        var ids = beach.Vehicles.ConvertAll(vehicle => beach.World.Get<GameEntityId>(vehicle).Id);
        Assert.Equal(2 * ItemCatalogue.Shipped.Get<UnitItem>(id).Stats.SquadronSize, ids.Count);
        beach.Battle.RunUntil(() => ids.TrueForAll(vehicle => hits.Exists(hit => hit.SourceId.GetPawnId() == vehicle)), limitSeconds: 60);
    }

    static TheoryData<string> Units(Func<PawnConfig, bool> isWanted) =>
        [.. ItemCatalogue.Shipped.All<UnitItem>().Where(unit => unit.Body is not null && isWanted(unit.Stats)).Select(unit => unit.Id)];
}

public sealed class EveryLandingZoneTests
{
    public static TheoryData<Scenes, int> Zones =>
    [
        .. from map in Enum.GetValues<Scenes>()
           where MapLayout.Ids.Contains($"{map}")
           from zone in Enumerable.Range(0, Beachhead.LayoutOf(map).LandingZones.Count)
           select (map, zone),
    ];

    [Theory, MemberData(nameof(Zones))]
    public void It_is_landed_on_from_the_sea_and_from_the_air_and_the_helicopters_get_home(Scenes map, int zone)
    {
        using var beach = new Beachhead(map: map, zone: zone, framesASecond: 20);
        var deaths = beach.Battle.Collect<CollisionDeadPawnSignal>();

        beach.LandBothWays();
        beach.Battle.RunUntil(() => beach.Helicopters.Count == 0, limitSeconds: 30);

        Assert.Empty(deaths);
        Assert.Equal([zone, zone], beach.HeldPoints.Select(point => point.LandingZoneId));
        Assert.All(beach.Vehicles, vehicle =>
        {
            var position = beach.World.Get<TransformData>(vehicle).Position;
            var point = beach.World.Get<LandingData>(vehicle).LandingPointEntity;
            Assert.InRange(Vector3.Distance(position, beach.World.PositionOf(point)), 1, 2);
            Assert.Equal(Beachhead.LayoutOf(map).Terrain.HeightAt(position.XZ()), position.Y, tolerance: 0.1f);
        });
    }

    [Fact]
    public void No_squadron_has_more_vehicles_than_a_point_has_tracks() => Assert.All(
        ItemCatalogue.Shipped.All<UnitItem>().Where(unit => unit.Stats.PawnType == PawnType.Landing),
        unit => Assert.InRange(unit.Stats.SquadronSize, 1, LandingZone.TracksAPoint));
}
