using Vantor.Drawing;

namespace Zeph.Rendering.Effects;

/// <summary>Decides whether an effect is worth playing at a place. Without a camera every place is.</summary>
public interface IVFXFilter
{
    bool Filter(Vector3 vfxPosition);
}

/// <summary>Passes effects near the camera; zooming in extends the reach.</summary>
public sealed class DistanceVFXFilter(float distance) : IVFXFilter
{
    const float PlainFieldOfView = 60;

    public bool Filter(Vector3 vfxPosition) => Camera.Main is not { } camera
        || Vector3.Distance(camera.Transform.Position, vfxPosition) <= PlainFieldOfView / camera.FieldOfView * distance;
}

/// <summary>Passes effects in the cone of the camera's view, in whatever direction that is, or just beside it.</summary>
public sealed class InViewVFXFilter : IVFXFilter
{
    const float SHIFT = 3;

    public bool Filter(Vector3 vfxPosition)
    {
        if (Camera.Main is not { } camera)
            return true;

        var (eye, forward) = (camera.Transform.Position, camera.Transform.Forward);
        var onRay = eye + forward * Math.Max(Vector3.Dot(vfxPosition - eye, forward), SHIFT);
        var toEffect = (Vectors.MoveTowards(vfxPosition, onRay, SHIFT) - eye).Normalized();

        // The first angle reaches just beside a wide picture, but falls short of the corners of a narrow one.
        float besidePicture = camera.FieldOfView / 2 * camera.Aspect * Maths.ToRadians;
        float pictureCorner = MathF.Atan(camera.HalfView * new Vector2(camera.Aspect, 1).Length());
        return Vector3.Dot(forward, toEffect) >= MathF.Cos(Math.Max(besidePicture, pictureCorner));
    }
}
