using Vantor.Drawing;
using Zeph.Items;

namespace Zeph.Crosshairs.Kinds;

/// <summary>The picture in the middle of the sight for one kind of weapon. It fills the screen, so that it can follow a target.</summary>
abstract class Crosshair : Widget
{
    protected Crosshair(IElement parent) => parent.Box(GetType().Name).Stretch().Shown(false).Add(this);

    /// <summary>Whether the range is measured to the point aimed at, and not to the target.</summary>
    public virtual bool UseTargetPosition => true;

    /// <summary>Builds a crosshair for every type.</summary>
    public static Dictionary<CrosshairType, Crosshair> BuildAll(IElement parent) => new()
    {
        [CrosshairType.None] = new NoneCrosshair(parent),
        [CrosshairType.Default] = new DefaultCrosshair(parent),
        [CrosshairType.TurretBase] = new TurretBaseCrosshair(parent),
        [CrosshairType.TurretWithLockTarget] = new LockingTurretCrosshair(parent),
        [CrosshairType.Machinegun] = new MachinegunCrosshair(parent),
        [CrosshairType.Rocket] = new RocketCrosshair(parent),
        [CrosshairType.HeavyRocket] = new HeavyRocketCrosshair(parent),
        [CrosshairType.Airbomb] = new AirbombCrosshair(parent),
        [CrosshairType.UnguidedTorpedo] = new UnguidedTorpedoCrosshair(parent),
        [CrosshairType.StraightLanding] = new StraightLandingCrosshair(parent),
        [CrosshairType.HelicopterLanding] = new HelicopterLandingCrosshair(parent),
    };

    public virtual void Enable(bool isShown) => this.Shown(isShown);

    public virtual void Update(SightFace face, Camera camera, float seconds) { }

    /// <summary>White while it could fire, dim while it reloads.</summary>
    protected static Color TintOf(SightFace face) => Color.White.WithAlpha(face.IsRecharging ? 0.5f : 1);

    protected static Ring RimmedRing(IElement parent, float diameter, float thickness) =>
        parent.Ring(diameter, thickness, Color.White).With(ring => ring.RimWidth = 1.5f);
}
