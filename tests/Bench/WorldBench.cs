using Quill.EcsView;
using Vantor.Entities;
using Zeph.Contexts;
using Zeph.Items.Records;
using Zeph.Lifecycle.Spawning;
using Zeph.Models.Land;

namespace Zeph.Bench;

/// <summary>The templates in the game's own frame: baking them, making and removing ships, and sailing a large fleet.</summary>
[Bench("world")]
sealed class WorldBench : Benchmark
{
    /// <summary>Metres between two berths. Ships that all hold the same course do not meet while they are measured.</summary>
    const float BerthGap = 45;
    const int Targets = 5;

    static readonly ShipItem[] _Ships = [.. ItemCatalogue.Shipped.All<ShipItem>()];
    static readonly Query _Fleet = Query.All<ShipTag>().None<LocalPlayerControlTag>();

    public override void Run(Report report)
    {
        using var log = Log.Capture();
        using var game = new HeadlessTestDrive(frameSeconds: 1.0 / 60);
        report.Time("baking every template", Measure.Time(() => new World().Prototypes.BakeAll(PrefabPaths.Root), 20).Median);
        RemoveFleet(game.World);
        MakeAndRemove(report, game.World);
        Sail(report, game);
        report.Figure($"errors in the log {log.Errors.FirstOrDefault()}", log.Errors.Count, "lines", atMost: 0);
    }

    static void MakeAndRemove(Report report, World world)
    {
        var views = world.Systems.Get<ViewStateSystem>();
        views.Enabled = false;
        List<double> making = [], removing = [];
        int entities = 0, left = 0;
        for (int round = 0; round < 9; round++)
        {
            int before = world.Count(Query.Everything);
            making.Add(Measure.Once(() => Spawn(world, Enumerable.Range(0, 1000).Select(i => new Vector2(i % 32, i / 32) * BerthGap))));
            entities = world.Count(Query.Everything) - before;

            // In this frame the weapons join their ships' linked groups.
            world.Step(0);
            removing.Add(Measure.Once(() => RemoveFleet(world)));
            left += world.Count(Query.Everything) - before;
        }

        views.Enabled = true;
        report.Time($"spawning 1,000 ships with their weapons ({entities:N0} entities)", Timing.Of(making).Median);
        report.Time("removing them", Timing.Of(removing).Median);
        report.Figure("left behind", left, "entities", atMost: 0);
    }

    static void Sail(Report report, HeadlessTestDrive game)
    {
        var app = game.App;
        var world = game.World;
        Spawn(world, OpenWater().Take(200));
        foreach (var ship in world.Each(_Fleet))
            world.Get<MoveData>(ship).Value = new Vector2(0, 0.25f);
        app.RunFor(2);

        // Two frames, since every second one has a fixed step.
        var frames = Measure.Time(() => app.Step(2), 200);
        report.Time($"the game's frame with {world.Count(_Fleet)} ships ({world.Count(Query.Everything):N0} entities)", frames.Median / 2);

        game.StopGauges();
        game.StopMessages();
        var allocated = Enumerable.Range(0, 100).Select(_ => Measure.Allocated(app.Step, runs: 1)).ToList();
        report.Figure("100 frames without gauges and messages: allocated", allocated.Sum(), "bytes");

        // In such a large fleet something happens now and then; allocations in every frame or step would show as 50 or more.
        report.Figure("frames among them that allocate", allocated.Count(bytes => bytes > 0), "frames", atMost: 3);
    }

    /// <summary>These ships share the ids of the test drive's few players. The frame is too short for a fixed step.</summary>
    static void Spawn(World world, IEnumerable<Vector2> places)
    {
        foreach (var (index, place) in places.Index())
        {
            var request = DefaultLoadout.Of(_Ships[index % _Ships.Length], (byte)(1 + index % Targets));
            request.SpawnPosition = place.AtHeight(0);
            world.Create(request);
        }

        world.Step(0);
    }

    static void RemoveFleet(World world)
    {
        foreach (var ship in world.Each(_Fleet))
            world.Add<RemoveTag>(ship);
        world.Step(0);
    }

    static IEnumerable<Vector2> OpenWater()
    {
        var map = MapLayout.Load(nameof(Scenes.map_1_archipelago));
        int side = (int)(map.Size / BerthGap) - 2;
        return Enumerable.Range(0, side * side)
            .Select(i => (new Vector2(i % side, i / side) - new Vector2(side / 2f)) * BerthGap)
            .Where(place => map.Islands.All(island => Vector2.Distance(place, island.Place) > 1.2f * island.Radius + BerthGap / 2));
    }
}
