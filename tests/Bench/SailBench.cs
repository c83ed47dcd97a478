/*
 * Times ships in two settings and checks that a settled frame allocates nothing. MeasurePhysics
 * puts sixteen large hulls on a stormy sea and splits the time by system. MeasureGame fills a
 * headless game up to the ten ships of the fleet and separates the world's phases from the whole
 * frame. Both let frames pass unmeasured before they take their medians.
 */
using Vantor.Entities;
using Zeph.Lifecycle.Spawning;
using Zeph.Physics.Waves;
using Zeph.Tests;

namespace Zeph.Bench;

/// <summary>The processor time of ships on a stormy sea: their physics alone, and then the whole game without a window.</summary>
[Bench("sail")]
public sealed class SailBench : Benchmark
{
    const int Readings = 100;

    /// <summary>A carrier, which floats on 40 points.</summary>
    const string LargeHull = "aurevanne";

    static readonly string[] _Fleet =
        ["tarrick", "velnar", "orsundar", "undrelle", "skimmard", "caldreth", "alcyrane", "farrowmar", "ithrakar", "vorgrimm"];

    public override void Run(Report report)
    {
        MeasurePhysics(report);
        MeasureGame(report);
    }

    static void MeasurePhysics(Report report)
    {
        using var trial = new SeaTrial("storm");
        trial.Enclose(500, 500);
        // The grid is centred on the origin with 200 between neighbours, so the ships stand from
        // -300 to 300 on both axes, each turned 40 further than the last.
        for (int i = 0; i < 16; i++)
            trial.Steer(trial.Launch(LargeHull, new Vector3(i % 4 - 1.5f, 0, i / 4 - 1.5f) * 200, heading: 40 * i), throttle: 1, helm: 1);

        Action frame = () => trial.World.Step();
        // The result is dropped: this round only warms the code up for the next.
        Measure.Time(frame);
        double whole = Measure.Time(frame).Median;
        report.NoAllocation("16 ships of 40 points", frame);

        // Switched on only now, so that the whole frame and the allocation check above are taken
        // without the cost of measuring each system.
        trial.World.Systems.Measuring = true;
        List<SystemTime> times = [];
        for (int i = 0; i < Readings; i++)
        {
            trial.Run(3);
            times.AddRange(trial.World.Systems.Times());
        }

        report.Time("16 ships of 40 points: wave sums", Median(nameof(OceanSampleSystem)), atMost: 0.05);
        report.Time("16 ships of 40 points: buoyancy, engines and bodies", Median(nameof(Phase.Fixed)), atMost: 0.3);
        report.Time("16 ships of 40 points: their world's whole frame", whole);

        // The list mixes the entries of systems and phases from all readings, so they are told
        // apart by name.
        double Median(string name) => Timing.Of(times.Where(time => time.Name == name).Select(time => time.Milliseconds)).Median;
    }

    static void MeasureGame(Report report)
    {
        using var game = new HeadlessTestDrive(Clock.FixedDeltaTime);
        var app = game.App;
        var world = game.World;
        app.Step(2);
        // The drive's own ships take the first places of the fleet, and only the rest are added.
        // The index starts again at 0 for these, and steps of 72 spread them in five directions
        // round the origin.
        foreach (var (index, name) in _Fleet.Skip(world.Count<ShipTag>()).Index())
        {
            var request = DefaultLoadout.Of(ShipRoster.Require(name), (byte)(1 + index));
            request.SpawnRotation = Rotations.Euler(0, 72 * index, 0);
            request.SpawnPosition = request.SpawnRotation.Forward() * 55;
            world.Create(request);
        }

        app.Step(2);

        // The test drive's own ships stay still: circling in the harbour they would hit its walls, and each sound that starts allocates an
        // object.
        foreach (var ship in world.Each<ShipControlsData, MoveData, GameEntityId>())
        {
            uint id = world.Get<GameEntityId>(ship).Id;
            if (id == DefaultLoadout.ShipId(id.GetShortPlayerId()))
                world.Get<MoveData>(ship).Value = Vector2.One;
        }

        app.Step(HeadlessTestDrive.CompilingFrames);
        List<double> inWorld = [], inAll = [];
        for (int i = 0; i < 10 * Readings; i++)
        {
            app.Step();
            // Both lists get their value from the same frame, so the two medians can be compared.
            inWorld.Add(app.Times[FramePhase.Initialisation] + app.Times[FramePhase.FixedSteps] + app.Times[FramePhase.Simulation]);
            inAll.Add(app.Times.Total);
        }

        string what = $"battle world of {world.Count<ShipTag>()} armed ships with views, frames of 1/30 s";
        report.Time(what, Timing.Of(inWorld).Median, atMost: 0.66);
        report.Time("the same with camera, screen and effects", Timing.Of(inAll).Median);

        // This comes last, because the times above are meant to include the gauges and messages.
        game.StopGauges();
        game.StopMessages();
        report.NoAllocation("the game without its gauges and messages", app.Step);
    }
}
