using Quill.EcsView;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Gallery.Entities;
using Zeph.Prefabs;

namespace Zeph.Bench;

/// <summary>The game's templates at work: baking them, making and removing ships, and a frame of a large fleet with its views.</summary>
[Bench("world")]
sealed class WorldBench : Benchmark
{
    public override void Run(Report report)
    {
        using var app = new App();
        report.Time("baking every template", Measure.Time(() => new World().Prototypes.BakeAll(PrefabPaths.Root), 20).Median);
        MakeAndRemove(report);

        using var fleet = new DemoFleet();
        for (var berth = 0; berth < 200; berth++)
            fleet.Launch(berth);

        // Two frames, since every second one has a fixed step.
        var frames = Measure.Time(() => app.Step(2), 500);
        report.Time($"a frame of 200 ships with views ({fleet.World.Count(Query.Everything):N0} entities)", frames.Median / 2);
        report.NoAllocation("that frame", app.Step);
    }

    static void MakeAndRemove(Report report)
    {
        const int ships = 1000;
        using var fleet = new DemoFleet();
        var world = fleet.World;
        world.Systems.Get<ViewStateSystem>().Enabled = false;
        List<double> making = [], removing = [];
        var (entities, left) = (0, 0);
        for (var round = 0; round < 15; round++)
        {
            var before = world.Count(Query.Everything);
            making.Add(Measure.Once(() =>
            {
                for (var berth = 0; berth < ships; berth++)
                    fleet.Launch(berth);
            }));
            entities = world.Count(Query.Everything) - before;

            // In this frame, too short for a fixed step, the weapons join their ships' linked groups.
            world.Step(0);
            foreach (var ship in world.Each<Circle>())
                world.Add<RemoveTag>(ship);
            removing.Add(Measure.Once(() => world.Step(0)));
            left += world.Count(Query.Everything) - before;
        }

        report.Time($"making 1,000 ships with their weapons ({entities:N0} entities)", Timing.Of(making).Median);
        report.Time("removing them", Timing.Of(removing).Median);
        report.Figure("left behind", left, "entities", atMost: 0);
    }
}
