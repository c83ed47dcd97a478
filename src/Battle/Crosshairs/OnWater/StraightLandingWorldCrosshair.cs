using Vantor.Bodies;
using Vantor.Drawing;
using Zeph.Air;
using Zeph.Core;
using Zeph.Hud.Widgets;

namespace Zeph.Crosshairs.OnWater;

/// <summary>The sector before a ship's ramp, which lights up when a landing zone lies in it.</summary>
sealed class StraightLandingWorldCrosshair : IWorldCrosshair
{
    const float Fill = 0.08f;

    /// <summary>The height at which land counts as the shore. Beaches are lower than the marks, which would run on over them.</summary>
    const float ShoreHeight = 0.2f;

    static readonly CollisionFilter _Land = CollisionFilter.Against(PhysicsCategoryConfig.Ground);

    readonly SeaMark _Mark;
    readonly SectorView _Sector;

    public StraightLandingWorldCrosshair(SceneObject parent)
    {
        _Mark = new SeaMark("Landing sector", parent, canBeHidden: true);
        _Sector = new SectorView(_Mark);
    }

    public void Enable(bool isShown) => _Mark.Shown(isShown);

    public void Setup(World world, Entity group, Entity pawn)
    {
        var ramp = world.Get<StraightLandingSectorData>(pawn);
        var (middle, width) = SectorView.ArcBetween(ramp.StartAngle, ramp.FinishAngle);
        _Mark.Reach = ramp.MaxDistance;

        // Begins at the ship itself. With a hole up to the near limit, which is the end of the hull, the sector looked like a disc on a
        // dark sea.
        _Sector.Turned(middle).SetData(innerRadius: 0, ramp.MaxDistance, width);
    }

    public void Update(World world, Entity group, Entity pawn, Camera camera)
    {
        var ship = world.Get<WorldMatrix>(pawn);
        float heading = ship.Forward.Heading();
        var ramp = world.Get<StraightLandingSectorData>(pawn);
        bool hasZone = world.Get<ActiveLandingZoneData>(group).ActiveZoneId >= 0;
        _Mark.Place(ship.Position, heading);
        _Sector.SetSides(WaterTowards(ramp.StartAngle), WaterTowards(ramp.FinishAngle));
        _Sector.SetColor(hasZone ? Palette.Signal : HudKit.White(0.6f), Fill);

        float WaterTowards(float bearing)
        {
            var from = ship.Position.WithY(ShoreHeight);
            var to = from + Rotations.AngleAxis(heading + bearing, Vectors.Up).Forward() * ramp.MaxDistance;
            return world.Bodies.CastRay(from, to, _Land, out var shore) ? shore.Fraction * ramp.MaxDistance : ramp.MaxDistance;
        }
    }
}
