using Vantor.Entities;
using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>
/// Keeps a camera out of the land, of other ships and of the waves: well above them, or well below while its target has dived.
/// </summary>
/// <param name="groundHeight">Of the land or the sea floor at a place; none on the open sea.</param>
public sealed class CameraClearance(ClearanceSettings settings, Func<Vector2, float>? groundHeight)
{
    bool _HasDived;

    // How far it has gone over from above (0) to below (1); none before the first frame with a target.
    float? _Passage;

    public void Reset() => (_HasDived, _Passage) = (false, null);

    public Vector3 Clear(Vector3 wanted, World world, ICameraTargetView target, bool mayDive)
    {
        // A swell that washes over a surfaced boat is no dive, and one that rises is followed until it is up.
        _HasDived = world.TryGet(target.Entity, out ShipDiveData dive) && dive.IsUnderWater && (dive.Dive || _HasDived);

        float sea = OceanSampling.GetOceanSample(wanted).Position.Y;
        float floor = (groundHeight?.Invoke(wanted.XZ()) ?? float.NegativeInfinity) + settings.AboveGround;
        float ceiling = sea - settings.BelowWater;
        float side = mayDive && _HasDived && floor < ceiling ? 1 : 0;
        _Passage = Maths.MoveTowards(_Passage ?? side, side, Clock.Current.DeltaTime / settings.PassageSeconds);

        float above = Math.Max(HeightOverHulls(wanted, world, target.Entity), sea + settings.AboveWater);
        float below = Math.Min(float.Lerp(wanted.Y, target.Position.Y, settings.DivedDrop), ceiling);
        return wanted.WithY(Math.Max(float.Lerp(above, below, Maths.SmoothStep(0, 1, _Passage.Value)), floor));
    }

    /// <summary>Every other hull is a hill with gentle sides, so that the camera is lifted over it without a jolt.</summary>
    float HeightOverHulls(Vector3 wanted, World world, Entity followed)
    {
        // Behind an airplane on its runway the camera stays down on the deck.
        var ownShip = world.Has<AirplaneTag>(followed) ? world.CarrierOf(followed) : Entity.Null;
        float height = wanted.Y;
        foreach (var hull in world.Each<CameraObstacleData, TransformViewData>())
        {
            if (hull == followed || hull == ownShip)
                continue;

            var (size, pose) = (world.Get<CameraObstacleData>(hull).Size, world.Get<TransformViewData>(hull));
            var place = Quaternion.Conjugate(pose.Rotation).Rotate((wanted - pose.Position).WithY(0)).XZ();
            float gap = Vector2.Max(Vector2.Abs(place) - size.XZ() / 2, Vector2.Zero).Length();
            float top = pose.Position.Y + size.Y + settings.AboveHull;
            height = Math.Max(height, float.Lerp(top, wanted.Y, Maths.SmoothStep(0, 1, gap / settings.HullSlope)));
        }

        return height;
    }
}
