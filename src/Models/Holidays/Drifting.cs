/*
 * Sets its object on the sea's surface each frame, tilted to the wave but keeping its heading;
 * without a current sea the pose stays unchanged.
 */
using Vantor.Drawing.Outdoors;

namespace Zeph.Models.Holidays;

/// <summary>Lets a small thing ride the drawn waves.</summary>
public sealed class Drifting : Component
{
    const float Beside = 0.6f;

    protected override void OnFrame()
    {
        if (Sea.Current is not { } sea)
            return;
        var place = Transform.Position.WithY(0);
        float height = sea.HeightAt(place);
        float east = sea.HeightAt(place + Vector3.UnitX * Beside) - height, north = sea.HeightAt(place + Vector3.UnitZ * Beside) - height;
        float heading = Transform.Rotation.Forward().Heading();
        // A rise of 0.06 towards +x gives the normal (-0.06, 0.6, 0), a lean of about 6° towards
        // -x.
        var tilt = Rotations.FromTo(Vector3.UnitY, new Vector3(-east, Beside, -north));
        Transform.SetPose(place.WithY(height), tilt * Rotations.Euler(0, heading, 0));
    }
}
