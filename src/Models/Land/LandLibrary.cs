/*
 * Gives out the models of islands, harbours, landmarks, villages and beaches. Keep puts an unbuilt
 * Lazy for each island and harbour into two dictionaries and returns the jobs that build them
 * ahead of use. The Of overloads for these two look there first and otherwise build a model that
 * is not stored; the other overloads build anew at each call. Keys begin with the map's asset
 * name, by which Forget finds the entries again.
 */
using System.Collections.Concurrent;
using ObjectScatter;

namespace Zeph.Models.Land;

/// <summary>Makes the models of land. They are large, so they are kept only for maps passed to <see cref="Keep"/>.</summary>
public static class LandLibrary
{
    const float HarbourShadeCell = 0.4f, BeachShadeCell = 0.25f, LandmarkShadeCell = 0.22f, VillageShadeCell = 0.4f;

    /// <summary>
    /// Threads that ask for the same key share one Lazy, whose factory runs once while the others
    /// wait, so a large model is not built twice. The density is part of the key: asking with
    /// another one than Keep was given misses the entry.
    /// </summary>
    static readonly ConcurrentDictionary<(string Map, Island, float Density), Lazy<IslandModel>> _Islands = [];
    static readonly ConcurrentDictionary<(string Map, Harbour), Lazy<Model>> _Harbours = [];

    /// <summary>Keeps a map's models until the map is forgotten, and returns a job for each that makes it in advance.</summary>
    public static List<Action> Keep(MapLayout map, float density)
    {
        var terrain = map.Terrain;
        return
        [
            .. map.Islands.Select(island =>
                Job(_Islands.GetOrAdd((map.AssetName, island, density), _ => new(() => new(terrain, island, density))))),
            .. map.Harbours.Select(harbour =>
                Job(_Harbours.GetOrAdd((map.AssetName, harbour), _ => new(() => Make(terrain, harbour))))),
        ];

        static Action Job<T>(Lazy<T> model) => () => _ = model.Value;
    }

    public static void Forget(MapLayout map)
    {
        // The density is not known here, so the island keys are searched by the map's name.
        foreach (var key in _Islands.Keys.Where(key => key.Map == map.AssetName))
            _Islands.TryRemove(key, out _);
        foreach (var harbour in map.Harbours)
            _Harbours.TryRemove((map.AssetName, harbour), out _);
    }

    internal static IslandModel Of(Terrain terrain, Island island, float density) =>
        _Islands.GetValueOrDefault((terrain.Map.AssetName, island, density))?.Value ?? new IslandModel(terrain, island, density);

    internal static Model Of(Terrain terrain, Harbour harbour) =>
        _Harbours.GetValueOrDefault((terrain.Map.AssetName, harbour))?.Value ?? Make(terrain, harbour);

    internal static Model Of(MapLayout map, Landmark landmark, float depth) =>
        new(new LandmarkWorks(landmark, depth, map.Buildings).Build(), LandmarkShadeCell * landmark.Size);

    /// <summary>The model of the houses of a scattering, around its place at sea level.</summary>
    internal static Model Of(MapLayout map, ScatterSetup setup)
    {
        var scatter = new ObjectScatter.ObjectScatter(setup, map.Terrain.Cast);
        scatter.Refresh();
        var mesh = new MeshBuilder();
        var random = new SeededRandom(setup.Seed);
        foreach (var point in scatter.Instances.Where(point => point.Prefab?.IsManMade() == true))
        {
            // The host of a village stands at the path's place at height 0, so points are taken
            // relative to that.
            using var standing = mesh.In(Rotations.Matrix(point.WorldPosition - setup.Path.Place.AtHeight(0), point.Rotation, point.Scale));
            Buildings.Build(point.Prefab!.Value, mesh, ref random, map.Buildings);
        }

        var houses = mesh.Build();
        return new Model(houses, houses.TriangleCount > 0 ? VillageShadeCell : 0);
    }

    internal static Model Of(LandingZone zone) => new(new BeachWorks(zone).Build(), BeachShadeCell);

    static Model Make(Terrain terrain, Harbour harbour) => new(new HarbourWorks(terrain, harbour).Build(), HarbourShadeCell);
}
