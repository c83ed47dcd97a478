using Zeph.Contexts;
using Zeph.Rendering.Cameras;
using Zeph.Weapons;

namespace Zeph.CameraControl;

/// <summary>The camera target of the first-ship scene.</summary>
public sealed class StartShipCameraTargetView : BaseCameraTargetView;

/// <summary>The camera target of a weapon's socket in the port; in a battle it never asks for the camera.</summary>
public sealed class CameraSocketItemView : BaseCameraTargetView
{
    [Dependency] readonly GameContextInfoService? _GameContextInfoService;

    /// <summary>The angle from which the camera first looks at the socket.</summary>
    public float CameraAngleX { get; private set; }

    /// <inheritdoc cref="CameraAngleX"/>
    public float CameraAngleY { get; private set; }

    public override void SetCurrentCameraMode(CameraMode mode) { }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        world.TryGet(entity, out SocketCameraData angles);
        CameraAngleX = angles.AngleX;
        CameraAngleY = angles.AngleY;
        FirstTeam = true;
        HeavyRocketMinRange = HeavyRocketMaxRange = 0;
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (_GameContextInfoService?.CurrentContext is not GameContextType.Game)
            base.UpdateView(world, entity);
    }
}
