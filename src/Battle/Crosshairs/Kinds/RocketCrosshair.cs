using Vantor.Drawing;

namespace Zeph.Crosshairs.Kinds;

/// <summary>A rocket is not aimed but locked: a small cross in the middle, and the lock on its target.</summary>
sealed class RocketCrosshair : Crosshair
{
    readonly Hairs _Cross;
    readonly LockRing _Lock;

    public RocketCrosshair(IElement parent) : base(parent)
    {
        _Cross = Hairs.Spokes(this, from: 7, to: 17, width: 2.5f);
        _Lock = new LockRing(this);
    }

    public override bool UseTargetPosition => false;

    public override void Enable(bool isShown)
    {
        base.Enable(isShown);
        _Lock.Restart();
    }

    public override void Update(SightFace face, Camera camera, float seconds)
    {
        _Cross.Color = TintOf(face);
        _Lock.Update(face, camera, seconds);
    }
}
