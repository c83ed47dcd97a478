/*
 * Times the making of ship layouts, ship models and islands, and holds the times and triangle
 * counts against limits. Ship figures are averages over the catalogue, island figures are totals
 * for a map.
 */
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Land;
using Zeph.Models.Shapes;

namespace Zeph.Bench;

/// <summary>How long ships and land take to make, which happens while a scene loads.</summary>
[Bench("models")]
sealed class ModelBench : Benchmark
{
    public override void Run(Report report)
    {
        var shapes = ItemCatalogue.Shipped.All<ShipItem>().Select(ship => ship.Model).ToList();
        report.Time("layout of a ship, no mesh", Least(() => shapes.ForEach(shape => _ = new ShipLayout(shape))) / shapes.Count, atMost: 1);
        // The empty with-expression makes a new instance for each call, so a model held for the
        // same reference cannot stand in for the work.
        report.Time("model of a ship", Least(() => shapes.ForEach(shape => ModelLibrary.Of(shape with { }))) / shapes.Count, atMost: 60);
        report.Figure("largest ship, near", shapes.Max(shape => ModelLibrary.Of(shape).Near.TriangleCount), "triangles", atMost: 30_000);
        report.Figure("largest ship, far", shapes.Max(shape => ModelLibrary.Of(shape).Far.TriangleCount), "triangles", atMost: 12_000);

        using var app = new App();
        foreach (var map in new[] { "port", "map_1_archipelago" }.Select(MapLayout.Load))
        {
            List<IslandModel> islands = [];
            // The lambda assigns the outer list, so the islands of the last run remain for the
            // triangle count below.
            double making = Least(() => islands = [.. map.Islands.Select(island => new IslandModel(map.Terrain, island))]);
            report.Time($"{map.Name}: all islands on one thread", making, atMost: 1000);
            report.Time($"{map.Name}: bodies only", Least(() => LandObjects.Build(map).DestroyNow()), atMost: 50);
            int far = islands.Sum(island => island.FarGround.TriangleCount + island.Plants.Far.TriangleCount);
            report.Figure($"{map.Name}: all islands, far", far, "triangles", atMost: 600_000);
        }
    }

    /// <summary>
    /// There is no warm-up: of 90, 40 and 42 ms it returns 40, which drops a first run slowed by
    /// compiling.
    /// </summary>
    static double Least(Action work) => Enumerable.Range(0, 3).Min(_ => Measure.Once(work));
}
