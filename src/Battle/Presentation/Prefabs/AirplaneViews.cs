/*
 * Equips airplane and drone models with flames, wing-tip trails, sounds and animation, and builds
 * rows of parked ones. AddFlying serves a unit in the air, putting views on the root and effects
 * on the model's own object. Park hands its models and engines to the two components that
 * AddLauncher adds, so AddLauncher must run first. Both ways use AddFlames, and AddParticles
 * scales each effect to the airplane's length.
 */
using Vantor.Animation;
using Vantor.Drawing.Effects;
using Zeph.Bots;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Units;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.Registration;
using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Prefabs;

/// <summary>The parts that only the views of airplanes and drones have, in the air and on deck.</summary>
static class AirplaneViews
{
    /// <summary>The length, in metres, of the fighter that effects are sized for.</summary>
    public const float PlainLength = 2.3f;

    /// <summary>The distance from one parked airplane to the next, in lengths.</summary>
    const float ParkingPitch = 1.12f;

    static AircraftCues Cues => ViewCues.Shipped.Aircraft;

    public static void AddFlying(SceneObject root, ModelView model, UnitShape shape)
    {
        var host = model.Object;
        // The cloud is created before the views because AirBurstView needs the effect that drives
        // it.
        var cloud = AddParticles(host, Cues.Cloud, Vector3.Zero, shape);
        root.Add(new AirplaneEnginesView(shape.Form is UnitForm.Drone ? Cues.PropellerSfx : Cues.JetSfx));
        root.Add(new AirFlowView(Cues.WindSfx));
        root.Add(new AirBurstView(cloud.Object.Add(new AirBurstEffect { _Particle = cloud })));
        root.Add<AirplaneAnimationView>();
        root.Add(new BehaviorTreeOwnerEntityView { Trees = BehaviorTreeContainer.OfAirplanes });

        AddFlames(host, shape);
        // WingTip yields one tip, and the other is its mirror image: a tip at X = 1.1 gives a
        // second at X = -1.1.
        var tip = UnitBuilder.WingTip(shape);
        AddVapour(host, tip);
        AddVapour(host, tip.WithX(-tip.X));
        // The same animator goes to AirplaneSurfaces and RegisterAnimatorView below, so both work
        // on one set of parameters. Gear starts at 1 and the others at 0.
        var animator = host.Add(new Animator
        {
            Parameters =
            {
                [AirplaneAnimationView.Gear] = 1, [AirplaneAnimationView.Vertical] = 0, [AirplaneAnimationView.Horizontal] = 0,
                [AirplaneAnimationView.Break] = 0,
            },
        });
        host.Add(new AirplaneSurfaces { Animator = animator, Model = model });
        host.Add(new RegisterAnimatorView { _Animator = animator });
        host.Add<RegisterAirFlowView>();
        host.Add<RegisterAirplaneEngineView>();
    }

    public static void AddLauncher(SceneObject root)
    {
        root.Add<LauncherAirplaneView>();
        root.Add<LauncherPlaneEngineView>();
    }

    /// <summary>Lines up the given number of airplanes, the last one foremost.</summary>
    /// <param name="host">Below the root of a launcher's view.</param>
    public static void Park(UnitShape shape, SceneObject host, int count)
    {
        var line = new SceneObject("Parked", host);
        List<AirplaneEngineEffect> engines = [];
        for (int place = 0; place < count; place++)
        {
            var model = ModelObjects.Unit(shape, line, onDemand: true);
            model.IsPowered = false;
            // Places are measured from middle to middle along Z. For a length of 2.3 metres the
            // step is 1.12 * 2.3 = 2.576, so the third airplane stands at 5.152, with gaps of
            // 0.276 between them.
            model.Transform.LocalPosition = new Vector3(0, UnitBuilder.GroundClearance(shape), place * ParkingPitch * shape.Length);
            engines.AddRange(AddFlames(model.Object, shape));
        }

        // The launcher's views are looked up among the ancestors. If one is not there, its
        // assignment is skipped silently and the row is still built.
        host.Find<LauncherAirplaneView>(Scope.Ancestors, inactiveToo: true)?.Parked = line;
        host.Find<LauncherPlaneEngineView>(Scope.Ancestors, inactiveToo: true)?.Engines = engines;
    }

    /// <summary>
    /// The spread runs the query at once and keeps the result. A lazy sequence would add new
    /// particle objects each time it was enumerated. A shape without nozzles gives an empty list.
    /// </summary>
    static List<AirplaneEngineEffect> AddFlames(SceneObject host, UnitShape shape) => [.. UnitBuilder.Nozzles(shape).Select(nozzle =>
    {
        var flame = AddParticles(host, Cues.Flame, nozzle, shape);
        return flame.Object.Add(new AirplaneEngineEffect { _Particle = flame, _ZSize = new Vector2(0.15f, 1) });
    })];

    static ParticleSystem AddParticles(SceneObject host, string recipe, Vector3 place, UnitShape shape)
    {
        var point = host.AddPoint(recipe, place);
        // A shape of 4.6 metres gives 4.6 / 2.3 = 2, so its effects are twice the plain size.
        point.LocalScale = new Vector3(shape.Length / PlainLength);
        // AddLayers gives back systems by name; only the one under the recipe's own name is set to
        // play when enabled and returned to be driven.
        var particles = DrivenEffects.AddLayers(point.Object, recipe)[recipe];
        particles.PlaysWhenEnabled = true;
        return particles;
    }

    static void AddVapour(SceneObject host, Vector3 wingTip)
    {
        // An alpha of 0.24 is the peak. The gradient below rises to it from 0 at 0.12 of the trail
        // and falls back to 0 at the end, so neither end shows a hard edge.
        var vapour = new Color(0.9f, 0.93f, 1, 0.24f);
        var point = host.AddPoint("Vapour", wingTip).Object;
        var trail = point.Add(new TrailRenderer
        {
            Look = RibbonLook.Smoke,
            Time = 0.9f,
            Spacing = 0.15f,
            Width = 0.06f,

            // It forms behind the tip and spreads as it thins, or it would look like a string tied to the wing.
            WidthCurve = Curve.Linear(0, 0.5f, 1, 5),
            Colors = new Gradient(new(0, vapour.WithAlpha(0)), new(0.12f, vapour), new(1, vapour.WithAlpha(0))),
        });
        point.Add(new AirFlowEffect { _Trail = trail });
    }
}
