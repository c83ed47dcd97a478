/*
 * Checks the maps and weathers in the shipped content against the rules that sailing, landing and
 * floating rely on. The content tests read a MapLayout and measure its terrain, where heights
 * below zero are water, so AssertDeep and AssertOpenWay need neither an app nor physics. The ray
 * tests build land or floating props into a World and probe them. For those, World.Current has to
 * be set before anything is built, and the bodies refreshed before a ray is cast, as no system
 * runs there to do it.
 */
using Vantor.Bodies;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Zeph.Models.Floating;
using Zeph.Models.Land;
using Zeph.Rendering.Weather;

namespace Zeph.Tests.Models;

[Trait("Checks", "content")]
public class MapTests
{
    const float SailingDepth = 25, DeepestTrough = 1;

    public static TheoryData<string> Maps => [.. ContentFiles.Shipped.List(MapLayout.Folder)];
    public static TheoryData<string> Weathers => [.. EnvironmentSettingsData.AllMoods.Select(mood => "Weather/" + mood)];

    [Theory, MemberData(nameof(Maps))]
    public void Ships_and_lessons_have_deep_water_and_troops_land_on_level_ground(string path)
    {
        var map = ContentFiles.Shipped.Read<MapLayout>(path);
        // Each fleet is tried with five ships, counted through in one loop: ship 7 is place 2 of
        // fleet 1.
        for (int ship = 0; ship < 5 * map.Fleets.Count; ship++)
        {
            var spawn = map.SpawnPlace(ship / 5, ship % 5);
            string name = $"A ship of fleets[{ship / 5}]";
            // Places are measured from the centre of the square map, so with a Size of 500 neither
            // coordinate may reach 220.
            Assert.True(MathF.Max(MathF.Abs(spawn.Place.X), MathF.Abs(spawn.Place.Y)) < map.Size / 2 - 30, $"{name} is at the border.");
            AssertDeep(map, name, spawn, halfWidth: 10, from: -20, to: 25);
        }

        for (int target = 0; target < map.TestTargets.Count; target++)
            AssertDeep(map, $"testTargets[{target}]", map.TestTargetPlace(target), halfWidth: 10, from: -20, to: 25);
        foreach (var (index, mark) in map.Waypoints.Index())
        {
            // The first leg starts at the first fleet and each later one at the waypoint before
            // it. Turning the start towards the mark makes AssertDeep's ahead run along the leg,
            // and up to 10 m past its end.
            var last = index == 0 ? map.Fleets[0] : map.Waypoints[index - 1];
            var way = mark.Position - last.Position;
            var course = last with { Heading = way.Heading() };
            AssertDeep(map, $"The way to waypoints[{index}]", course, halfWidth: 10, from: 0, to: way.Length() + 10);
        }

        foreach (var zone in map.LandingZones)
        {
            for (int track = 0; track < LandingZone.Points * LandingZone.TracksAPoint; track++)
                AssertOpenWay(map, zone, LandingZone.TrackOffset(track / LandingZone.TracksAPoint, track % LandingZone.TracksAPoint));
            AssertDeep(map, zone.Name, zone.Site, halfWidth: 0, from: LandingZone.Roadstead + 5, to: LandingZone.Roadstead + 20);
        }
    }

    [Theory, MemberData(nameof(Maps))]
    public void The_longest_ship_can_leave_every_harbour(string path)
    {
        var map = ContentFiles.Shipped.Read<MapLayout>(path);
        foreach (var (index, harbour) in map.Harbours.Index())
        {
            AssertDeep(map, $"The way out of harbours[{index}]", harbour.Berth, halfWidth: 10, from: -18, to: 85);
            // The ground 12 m behind the quay's place must be dry, yet may not rise above the top
            // of the quay.
            Assert.InRange(map.Terrain.HeightAt(harbour.Quay.Moved(new Vector2(0, -12)).Place), 0.4f, Harbour.QuayHeight);
        }
    }

    /// <summary>
    /// The sum of the amplitudes is the height where all crests meet at one point, so no sea of
    /// these waves can rise above it.
    /// </summary>
    [Theory, MemberData(nameof(Weathers))]
    public void No_weather_floods_a_harbour(string path) =>
        Assert.InRange(ContentFiles.Shipped.Read<Mood>(path).Waves.Sum(wave => wave.Amplitude), 0, Harbour.QuayHeight);

    [Theory, MemberData(nameof(Maps))]
    public void What_a_map_scatters_finds_its_ground(string path)
    {
        var map = ContentFiles.Shipped.Read<MapLayout>(path);
        foreach (var setup in map.Scatters)
        {
            var scatter = new ObjectScatter.ObjectScatter(setup, map.Terrain.Cast);
            scatter.Refresh();
            Assert.True(scatter.Instances.Count > 2, $"Only {scatter.Instances.Count} things stand at {setup.Path.Place}.");
        }

        foreach (var landmark in map.Landmarks.Where(landmark => landmark.Body is null && landmark.Form != LandmarkForm.WindTurbine))
            Assert.True(map.Terrain.HeightAt(landmark.Place) > 0.3f, $"The {landmark.Form} at {landmark.Place} stands in the water.");
        foreach (var landmark in map.Landmarks)
        {
            if (landmark.Body is not { } body)
                continue;
            // How far the body's underside lies below the landmark's origin: a height of 10 with
            // its middle at 2 gives 5 - 2 = 3.
            float reach = body.Size.Y / 2 - body.Middle.Y;
            // Min finds the lowest ground under the body's ends and middle, so depth is the
            // greatest of the three. While it is less than reach, the body still touches the
            // bottom there.
            float depth = -((float[])[-0.5f, 0, 0.5f])
                .Min(share => map.Terrain.HeightAt(landmark.Site.Moved(body.Middle.XZ() + new Vector2(0, share * body.Size.Z)).Place));
            Assert.True(depth > 0 && depth < reach,
                $"The {landmark.Form} at {landmark.Place} needs water of 0 to {reach:0.#} m, and has {depth:0.#} m.");
        }

        foreach (var thing in map.Floats)
        {
            float depth = -map.Terrain.HeightAt(thing.Place), least = thing.Draught + DeepestTrough;
            Assert.True(depth > least, $"The {thing.Form} at {thing.Place} needs {least:0.#} m of water, and has {depth:0.#} m.");
        }
    }

    /// <summary>Weathering only cuts into the walls, so ships and shots are stopped before they reach the visible rock.</summary>
    [Fact]
    public void No_visible_rock_lies_outside_the_walls_that_stop_ships_and_shots()
    {
        const float Roughness = 1;
        using var app = new App();
        var map = MapLayout.Load("map_3_nordic");
        var island = map.Islands.First(island => island.Form is null);
        int outside = 0;
        // The model's corners are relative to the island. Those no higher than 1 m are passed
        // over, and the others may stand at most 1 m above the terrain.
        foreach (var corner in new IslandModel(map.Terrain, island).Ground.Positions)
            outside += corner.Y > Roughness && corner.Y > map.Terrain.HeightAt(island.Place + corner.XZ()) + Roughness ? 1 : 0;
        Assert.Equal(0, outside);
    }

    [Fact]
    public void Shores_and_quays_stop_what_comes_at_them_and_the_fairway_is_free()
    {
        using var app = new App();
        using var world = new World("Land");
        World.Current = world;
        var map = MapLayout.Load("port");
        var berth = map.Harbours[0].Berth;
        LandObjects.Build(map);
        world.Bodies.Refresh();

        Assert.Null(Hit(berth.Place, berth.Moved(new Vector2(0, 120)).Place));
        // A map's Y is the world's Z, so the ray astern must end at the harbour's own Y.
        Assert.Equal(map.Harbours[0].Place.Y, Hit(berth.Place, berth.Moved(new Vector2(0, -60)).Place)!.Value.Point.Z, 0.1f);
        var island = map.Islands[1];
        var shore = Hit(island.Place + new Vector2(100, 0), island.Place)!.Value;
        Assert.InRange(map.Terrain.HeightAt(shore.Point.XZ()), -3, 0);
        // A normal with a Y of 0.7 belongs to a slope of about 45 degrees, and the bank has to be
        // steeper.
        Assert.True(shore.Normal.Y < 0.7f, "The bank is so flat that a hull would slide up.");

        // Rays run half a metre under water, and null means that no ground is in the way.
        RayHit? Hit(Vector2 from, Vector2 to) =>
            world.Bodies.CastRay(from.AtHeight(-0.5f), to.AtHeight(-0.5f), CollisionFilter.Against(LandObjects.GroundCategory), out var hit)
                ? hit
                : null;
    }

    [Fact]
    public void An_arch_stops_shots_but_no_mast()
    {
        using var app = new App();
        using var world = new World("Land");
        World.Current = world;
        var map = MapLayout.Load("map_1_archipelago");
        var arch = map.Arches[0];
        var below = new MapPlace(arch.Place, arch.Heading).Moved(new Vector2(0, arch.Span / 2)).Place;
        LandObjects.Build(map);
        world.Bodies.Refresh();

        Assert.True(Meets(CollisionFilter.Against(LandObjects.GroundCategory)));
        // The same ray with only the ship category goes through, so the arch does not hold up
        // masts.
        Assert.False(Meets(new CollisionFilter(LandObjects.ShipCategory)));

        bool Meets(CollisionFilter filter) => world.Bodies.CastRay(below.AtHeight(2), below.AtHeight(60), filter, out _);
    }

    [Fact]
    public void An_iceberg_stops_shots_up_to_its_peak()
    {
        using var app = new App();
        using var world = new World("Sea");
        World.Current = world;
        new FloatingProp(FloatForm.Iceberg, new Vector2(20, 0)).Build(new SceneObject("Map"), withBody: true);
        world.Bodies.Refresh();

        // The iceberg stands at X 20, halfway along each ray, and its top on this line lies
        // between 5 and 7 m.
        foreach (var (height, isIce) in ((float, bool)[])[(1, true), (5, true), (7, false)])
            Assert.Equal(isIce, world.Bodies.CastRay(
                new Vector3(0, height, 0), new Vector3(40, height, 0), CollisionFilter.Against(LandObjects.GroundCategory), out _));
    }

    static void AssertOpenWay(MapLayout map, LandingZone zone, float right)
    {
        for (float seaward = LandingZone.SetDown; seaward < LandingZone.Roadstead; seaward++)
        {
            // Both heights are cut off at the water, so ground at -4 and a track at -1 agree,
            // while a bank of 0.5 above such a track fails.
            float surface = MathF.Max(0, map.Terrain.HeightAt(zone.Site.Moved(new Vector2(right, seaward)).Place));
            float track = MathF.Max(0, LandingZone.HeightAt(seaward));
            Assert.True(MathF.Abs(surface - track) < 0.1f, $"{zone.Name} is {surface} m high at {right}, {seaward}, its track {track} m.");
        }
    }

    /// <summary>
    /// Samples a strip every 5 m, on both edges and the centre line: from -20 to 25 that is 10 rows
    /// of 3 points. The end is sampled only if it lies a multiple of 5 from the start.
    /// </summary>
    static void AssertDeep(MapLayout map, string name, MapPlace place, float halfWidth, float from, float to)
    {
        for (float ahead = from; ahead <= to; ahead += 5)
        {
            foreach (float side in (float[])[-halfWidth, 0, halfWidth])
            {
                var point = place.Moved(new Vector2(side, ahead)).Place;
                float depth = -map.Terrain.HeightAt(point);
                Assert.True(depth >= SailingDepth,
                    $"{name} needs {SailingDepth} m of water, and has {depth:0.#} m at [{point.X:0}, {point.Y:0}].");
            }
        }
    }
}
