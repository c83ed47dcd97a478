using Vantor.Bodies;
using Zeph.Core;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>The camera target of a ship, a helicopter or an escort.</summary>
public class CameraTargetView : UnitCameraTargetView
{
    protected override bool KeepsCamera => World.Has<CameraTargetTag>(Entity) || World.Has<DesiredCameraTargetTag>(Entity);
    protected override CameraMode ModeAfterDeath => DefaultCameraMode;

    /// <summary>The weapon may have changed since the player left, and a bomber has its bombs selected before the camera comes.</summary>
    protected override void RequestOwnCamera() => RequestCameraOfWeapon();

    protected override void RequestCameraOfWeapon() => RequestCamera(AdoptWeapon(DefaultCameraMode));
}

/// <summary>
/// An airplane flies where the camera looks, so the player takes over with a level view ahead, or with its climb if there is land ahead.
/// </summary>
public sealed class AirplaneCameraTargetView : CameraTargetView
{
    /// <summary>Land within this many metres ahead is climbed over.</summary>
    const float Lookout = 80;

    static readonly CollisionFilter _Land = CollisionFilter.Against(PhysicsCategoryConfig.Ground);

    public override void UpdateView(World world, Entity entity)
    {
        base.UpdateView(world, entity);
        if (!Controlled)
            ResetCameraData(IsClimbingOverLand(world) ? MathF.Asin(Transform.Forward.Y) * Maths.ToDegrees : 0);
    }

    bool IsClimbingOverLand(World world)
    {
        var (place, way) = (Transform.Position, Transform.Forward);
        return way.Y > 0 && world.Bodies.CastRay(place, place + Lookout * way.WithY(0).Normalized(), _Land, out _);
    }
}
