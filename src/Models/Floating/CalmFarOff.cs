using Vantor.Drawing;

namespace Zeph.Models.Floating;

/// <summary>Stops a floating thing from following the waves while it is too far from the camera for anyone to notice.</summary>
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
