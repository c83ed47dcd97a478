using Vantor.Drawing;

namespace Zeph.Models.Floating;

/// <summary>Spares a floating thing the waves while it is so far from the eye that nobody sees it ride them.</summary>
public sealed class CalmFarOff : Component
{
    /// <summary>Metres. From there on a common wave lifts it by a pixel or two.</summary>
    const float Distance = 250;

    public required BuoyancyController Buoyancy { get; init; }

    protected override void OnFrame()
    {
        if (Camera.Main is { } eye)
            Buoyancy.SetBuoyancyOptOut(Vector3.DistanceSquared(eye.Transform.Position, Transform.Position) > Distance * Distance);
    }
}
