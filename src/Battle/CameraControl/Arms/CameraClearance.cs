using Vantor.Entities;
using Zeph.Physics;

namespace Zeph.CameraControl;

/// <summary>Keeps a camera out of the land and out of the waves: well above them, or well below while its target has dived.</summary>
/// <param name="groundHeight">Of the land or the sea floor at a place; none on the open sea.</param>
public sealed class CameraClearance(ClearanceSettings settings, Func<Vector2, float>? groundHeight)
{
    bool _HasDived;

    // How far it has gone over from above (0) to below (1); none before the first frame with a target.
    float? _Passage;

    public void Reset() => (_HasDived, _Passage) = (false, null);

    public Vector3 Clear(Vector3 wanted, World world, ICameraTargetView target)
    {
        // A swell that washes over a surfaced boat is no dive, and one that rises is followed until it is up.
        _HasDived = world.TryGet(target.Entity, out ShipDiveData dive) && dive.IsUnderWater && (dive.Dive || _HasDived);

        float sea = OceanSampling.GetOceanSample(wanted).Position.Y;
        float floor = (groundHeight?.Invoke(wanted.XZ()) ?? float.NegativeInfinity) + settings.AboveGround;
        float ceiling = sea - settings.BelowWater;
        float side = _HasDived && floor < ceiling ? 1 : 0;
        _Passage = Maths.MoveTowards(_Passage ?? side, side, Clock.Current.DeltaTime / settings.PassageSeconds);

        float above = Math.Max(wanted.Y, sea + settings.AboveWater);
        float below = Math.Min(float.Lerp(wanted.Y, target.Position.Y, settings.DivedDrop), ceiling);
        return wanted.WithY(Math.Max(float.Lerp(above, below, Maths.SmoothStep(0, 1, _Passage.Value)), floor));
    }
}
