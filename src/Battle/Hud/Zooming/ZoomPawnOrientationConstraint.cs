namespace Zeph.Hud.Zooming;

/// <summary>Keeps the heading arrow level, however the ship rolls.</summary>
public sealed class ZoomPawnOrientationConstraint : Component
{
    protected override void OnLateFrame() => Transform.Rotation = Rotations.Euler(0, Transform.Parent!.Forward.Heading(), 0);
}
