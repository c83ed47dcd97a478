/*
 * Rebuilds the preview from the world's state in each Update. Fall turns an aircraft's position
 * and scaled velocity into a ballistic path; its sampled points form the player's line, and its
 * end places a splash mark. The player's aircraft takes mark 0 and the other living squadron
 * members the next ones. Marks are created on demand and reused from frame to frame.
 */
using Vantor.Bodies;
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Zeph.Air;
using Zeph.Core;
using Zeph.Hud.Weapons;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Weapons;

namespace Zeph.Crosshairs.OnWater;

/// <summary>
/// Shows where the bombs would land if each aircraft of the squadron dropped one now, and the path of the player's own bomb.
/// </summary>
sealed class AirbombWorldCrosshair : IWorldCrosshair
{
    const int PathPoints = 24;

    readonly SceneObject _Root;
    readonly LineRenderer _Trajectory;
    readonly List<WorldSplashCrosshairView> _Targets = [];

    public AirbombWorldCrosshair(SceneObject parent)
    {
        _Root = new SceneObject("Airbomb", parent);
        _Trajectory = _Root.Add(new LineRenderer { Width = 0.05f, Colors = Gradient.Of(HudKit.White(0), HudKit.White(0.8f)) });
    }

    public void Enable(bool isShown) => _Root.Active = isShown;

    public void Setup(World world, Entity group, Entity pawn) { }

    public void Update(World world, Entity group, Entity pawn, Camera camera)
    {
        var design = world.Get<WeaponGroupStaticData>(group);
        float speedFactor = world.Get<SpeedData>(world.FirstWeaponOf(group)).Speed;
        var own = Fall.Of(world, pawn, speedFactor);
        var status = WeaponFace.Of(world, pawn, group, icon: "").Status;
        DrawTrajectory(own);
        ShowTarget(0, own, design, status);

        int shown = 1;
        if (world.TryGetBuffer<SquadronParticipantElement>(world.OwnerOf(pawn), out var members))
        {
            foreach (var member in members)
            {
                // Skipping without raising the counter keeps the used marks free of gaps, as
                // ShowTarget needs.
                if (member.Entity == pawn || !world.IsLiving(member.Entity))
                    continue;
                ShowTarget(shown, Fall.Of(world, member.Entity, speedFactor), design, status);
                shown++;
            }
        }

        // Hides marks left from a frame with more aircraft: with 5 made and 3 used, those at 3 and
        // 4.
        for (; shown < _Targets.Count; shown++)
            _Targets[shown].Shown(false);
    }

    void DrawTrajectory(in Fall fall)
    {
        _Trajectory.Points.Clear();
        for (int point = 0; point <= PathPoints; point++)
            _Trajectory.Points.Add(fall.At(fall.Seconds * point / PathPoints));
    }

    void ShowTarget(int index, in Fall fall, in WeaponGroupStaticData design, WeaponStatus status)
    {
        // Adds one mark at most, so new indices must come in order; one beyond Count would fail at
        // the indexer below.
        if (index == _Targets.Count)
            _Targets.Add(new WorldSplashCrosshairView("target", _Root, isBomb: true));
        _Targets[index].Shown(true).Place(fall.At(fall.Seconds));
        _Targets[index].SetSplash(design.DamageSplashRadius, design.DetectionRadius);
        _Targets[index].SetStatus(status);
    }

    /// <summary>The path of a bomb from its release down to the height of the marks.</summary>
    readonly record struct Fall(Vector3 Start, Vector3 Velocity, float Gravity)
    {
        /// <summary>
        /// The later root of the height equation, with Gravity positive downwards. Level flight 20
        /// above the marks at gravity 10 gives sqrt(400) / 10 = 2 s; climbing at 15 gives (15 + 25)
        /// / 10 = 4 s. A start below the marks counts as height 0, which keeps the square root
        /// real.
        /// </summary>
        public float Seconds =>
            (Velocity.Y + MathF.Sqrt(Velocity.Y * Velocity.Y + 2 * Gravity * Maths.AtLeast(Start.Y - SeaMark.Height, 0))) / Gravity;

        public static Fall Of(World world, Entity aircraft, float speedFactor)
        {
            world.TryGet(aircraft, out BodyVelocity flight);
            return new Fall(world.PositionOf(aircraft), flight.Linear * speedFactor, -world.Bodies.Gravity.Y);
        }

        public Vector3 At(float seconds) => Start + Velocity * seconds - Vectors.Up * (Gravity * seconds * seconds / 2);
    }
}
