/*
 * Measures what drawing and stepping a stormy sea with a fleet of moving ships costs the
 * processor. Run builds the scene with Launch and lets Sail steer the ships for a while, so that
 * wakes, trails and particles exist before anything is measured. Then it times the drawing, checks
 * its allocations and draw calls, and times the steps.
 */
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;

namespace Zeph.Bench;

/// <summary>The processor's share of a battle's picture at the highest level: culling, sorting and batching, without GL calls.</summary>
[Bench("drawing")]
sealed class DrawingBench : Benchmark
{
    /// <summary>
    /// These give the 480 renderers and 4,000 particles that the report names in plain text, so
    /// both must change together.
    /// </summary>
    const int Ships = 16, PartsOfAShip = 30, ParticlesOfAShip = 250;

    public override void Run(Report report)
    {
        using var app = new App(new AppOptions { Quality = Quality.MaxLevel });
        var sea = new SceneObject("Outdoors").Add(new Seascape { Mood = Mood.Load("storm") }).Sea;
        new SceneObject("Camera").Add<Camera>().Transform.Position = new Vector3(0, 7, -25);
        var paint = new Material("Lit");
        // The rows widen with their distance: ship 1 stands at x -3 and z 22, ship 15 at x 135 and
        // z 330.
        var ships = Enumerable.Range(0, Ships).Select(i => Launch(new Vector3((i % 4 - 1.5f) * i * 6, 0, i * 22), paint)).ToArray();
        app.Frame += Sail;
        app.RunFor(30);

        // So much code becomes hot at once that the compiler needs more than one warm-up.
        Measure.Time(app.Graphics.Draw);
        report.Time("a picture of 480 renderers, 4,000 particles, 16 wakes and trails", Measure.Time(app.Graphics.Draw).Median, atMost: 1);
        report.NoAllocation("a picture", app.Graphics.Draw);
        report.Figure("draw calls", app.Graphics.Counters.DrawCalls, "", atMost: DrawCounters.Budget.DrawCalls);
        report.Time("stepping them, and 16 heights of the sea", Measure.Time(app.Step).Median, atMost: 0.5);

        void Sail()
        {
            foreach (var ship in ships)
            {
                // The ship turns first, so that Forward already points along the new course. Its
                // height is that of the sea where it was before this move.
                ship.Rotation *= Rotations.Euler(0, 10 * app.Clock.DeltaTime, 0);
                ship.Position = (ship.Position + ship.Forward * 4 * app.Clock.DeltaTime).WithY(sea.HeightAt(ship.Position));
            }
        }
    }

    static Transform Launch(Vector3 place, Material paint)
    {
        var ship = new SceneObject("Ship");
        ship.Transform.Position = place;
        ship.Add<Wake>();
        ship.Add(new TrailRenderer { Time = 6 });
        // 50 particles a second that live for 5 seconds keep about 250 alive once the first ones
        // expire.
        ship.Add(new ParticleSystem { Rate = ParticlesOfAShip / 5f, Lifetime = 5, SizeOverLife = Curve.Linear(0, 1, 1, 4) });
        for (int i = 0; i < PartsOfAShip; i++)
        {
            // All parts share one mesh and one material, which gives the batching something to
            // join.
            var part = new SceneObject("Part", ship).Add(new MeshRenderer { Mesh = Meshes.Cube, Material = paint });
            part.Transform.LocalPosition = new Vector3(0, 1, i / 2f);
        }

        return ship.Transform;
    }
}
