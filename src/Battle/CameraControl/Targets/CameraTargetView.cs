using Vantor.Entities;
using Zeph.Core;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>The camera target of a ship, a helicopter or an escort.</summary>
public class CameraTargetView : UnitCameraTargetView
{
    protected override bool KeepsCamera => World.Has<CameraTargetTag>(Entity) || World.Has<DesiredCameraTargetTag>(Entity);
    protected override CameraMode ModeAfterDeath => DefaultCameraMode;

    protected override void RequestCameraOfWeapon() => RequestCamera(AdoptWeapon(DefaultCameraMode));
}

/// <summary>An airplane flies where the camera looks, so it is always taken over with a level view ahead.</summary>
public sealed class AirplaneCameraTargetView : CameraTargetView
{
    public override void UpdateView(World world, Entity entity)
    {
        base.UpdateView(world, entity);
        if (!Controlled)
            ResetCameraData(elevation: 0);
    }

    /// <summary>A bomber has its bombs in hand before the camera comes, and never changes to them.</summary>
    protected override void RequestOwnCamera() => RequestCameraOfWeapon();
}
