using Vantor.Drawing;

namespace Zeph.Crosshairs.Kinds;

/// <summary>
/// A part of a crosshair that glides from the middle of the screen onto the target and back. It follows ever more tightly,
/// and in the end sits on it.
/// </summary>
sealed class TargetFollower(IElement screen) : IElement
{
    /// <summary>Shares of the remaining distance per second: at first, and once it has caught up.</summary>
    const float DampingLow = 4, DampingHigh = 22;

    const float GripGrowth = 3, FirmGrip = 0.97f;

    Entity _Target;
    float _Grip = 1;
    bool _ForceUpdate;

    public RectTransform RectTransform { get; } = screen.Box("follower");

    /// <summary>Makes it jump to its place when it is next shown.</summary>
    public void Restart() => _ForceUpdate = true;

    public void Follow(SightFace face, Camera camera, float seconds)
    {
        if (_ForceUpdate)
            _Grip = 1;
        else if (face.Target != _Target)
            _Grip = 0;
        _ForceUpdate = false;
        _Target = face.Target;
        _Grip += (1 - _Grip) * Maths.Clamp01(seconds * GripGrowth);

        float share = _Grip > FirmGrip ? 1 : Maths.Clamp01(seconds * Maths.Lerp(DampingLow, DampingHigh, _Grip * _Grip));
        RectTransform.AnchoredPosition = Vector2.Lerp(RectTransform.AnchoredPosition, Goal(face, camera), share);
    }

    Vector2 Goal(SightFace face, Camera camera) => face.TargetPosition is { } place && camera.WorldToViewport(place) is { Z: > 0 } seen
        ? (seen.AsVector2() - new Vector2(0.5f)) * screen.RectTransform.Size
        : Vector2.Zero;
}
