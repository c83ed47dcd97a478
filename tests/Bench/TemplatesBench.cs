using Vantor.Entities;

namespace Zeph.Bench;

/// <summary>Every context bakes all templates into a new world, and the first one does so before the menu shows.</summary>
[Bench("templates")]
public sealed class TemplatesBench : Benchmark
{
    public override void Run(Report report)
    {
        using var app = new App();
        report.Time("reading all item files", Measure.Time(() => _ = new ItemCatalogue(ContentFiles.Shipped), runs: 20).Median);
        report.Time("baking all templates", Measure.Time(Bake, runs: 20).Median, atMost: 40);
    }

    static void Bake()
    {
        using var world = new World();
        ResourceDatabaseAuthoring.Bake(world);
    }
}
