using Vantor.Entities;
using Zeph.Core;
using Zeph.Items;

namespace Zeph.Bench;

/// <summary>Every context bakes all templates into a new world, and the first one does so before the menu shows.</summary>
[Bench("templates")]
public sealed class TemplatesBench : Benchmark
{
    public override void Run(Report report)
    {
        using var app = new App();
        report.Time("reading all item files, first time", Measure.Once(() => _ = ItemCatalogue.Shipped));
        report.Time("baking all templates, first time", Measure.Once(Bake));
        report.Time("baking all templates", Measure.Time(Bake, runs: 20).Median, atMost: 40);
    }

    static void Bake()
    {
        using var world = new World();
        ResourceDatabaseAuthoring.Bake(world);
    }
}
