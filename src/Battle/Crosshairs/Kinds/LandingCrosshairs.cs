using Vantor.Drawing;
using Zeph.Hud.Widgets;
using Zeph.Weapons;

namespace Zeph.Crosshairs.Kinds;

/// <summary>A ring that moves to the chosen landing point and fills while the sight rests on it.</summary>
class StraightLandingCrosshair : Crosshair
{
    const float FillSeconds = 2;

    readonly Ring _CrosshairFill;
    readonly Hairs _CentreCircle;
    Entity _LastTarget;

    public StraightLandingCrosshair(IElement parent) : base(parent)
    {
        Follower = new TargetFollower(this);
        _CrosshairFill = RimmedRing(Follower, diameter: 56, thickness: 4).With(ring => ring.TrackColor = HudKit.White(0.35f));
        _CentreCircle = Hairs.Dot(Follower);
    }

    public override bool UseTargetPosition => false;

    protected TargetFollower Follower { get; }

    public override void Enable(bool isShown)
    {
        base.Enable(isShown);
        Follower.Restart();
    }

    public override void Update(SightFace face, Camera camera, float seconds)
    {
        Follower.Follow(face, camera, seconds);
        _CentreCircle.Shown(face.Weapon.Status is not WeaponStatus.Reloading);

        bool rests = !face.Target.IsNull && face.Target == _LastTarget;
        _LastTarget = face.Target;
        _CrosshairFill.Fill = rests ? _CrosshairFill.Fill + seconds / FillSeconds : 0;
        _CrosshairFill.Color = _CrosshairFill.Fill < 1 ? Palette.Signal : Color.White;
    }
}

/// <summary>The ring of a helicopter's landing, which is hidden once the helicopter is on its way down.</summary>
sealed class HelicopterLandingCrosshair(IElement parent) : StraightLandingCrosshair(parent)
{
    public override void Update(SightFace face, Camera camera, float seconds)
    {
        Follower.Shown(!face.IsOnLandingTask);
        if (!face.IsOnLandingTask)
            base.Update(face, camera, seconds);
    }
}
