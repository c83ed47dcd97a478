using Vantor.Drawing;
using Vantor.Entities;
using Vantor.Interface;
using Zeph.Air;
using Zeph.Hud.Widgets;

namespace Zeph.Crosshairs.OnWater;

/// <summary>The sector before a ship's ramp, which lights up when a landing zone lies in it.</summary>
sealed class StraightLandingWorldCrosshair : IWorldCrosshair
{
    const float Fill = 0.08f;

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
        _Sector.Turned(middle).SetData(ramp.MinDistance, ramp.MaxDistance, width);
    }

    public void Update(World world, Entity group, Entity pawn, Camera camera)
    {
        var ship = world.Get<WorldMatrix>(pawn);
        bool hasZone = world.Get<ActiveLandingZoneData>(group).ActiveZoneId >= 0;
        _Mark.Place(ship.Position, ship.Forward.Heading());
        _Sector.SetColor(hasZone ? Palette.Signal : HudKit.White(0.6f), Fill);
    }
}
