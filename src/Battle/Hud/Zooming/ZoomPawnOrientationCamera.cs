/*
 * Places a second camera near the player's unit, on the side of the main camera, its parent
 * object. A signal switches the camera on and off, and while it is on, each late frame sets its
 * pose anew from the unit that the zoom service names.
 */
using Quill.EcsView;
using Quill.Signals;
using Vantor.Drawing;
using Zeph.CameraControl;

namespace Zeph.Hud.Zooming;

/// <summary>
/// A second camera, below the main one, that shows the player's unit from the main camera's side while the view is zoomed past it.
/// </summary>
[ExecutionOrder(100_000)]
public sealed class ZoomPawnOrientationCamera : Component, ISceneSetting
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ECSViewService _ECSViewService = null!;
    [Dependency] readonly ZoomPawnOrientationService? _ZoomPawnOrientationService;

    public required Camera Camera { get; init; }
    public float CameraPositionOffset { get; init; } = 15;
    public float CameraHeightOffset { get; init; } = -1;
    public float CameraLookAtOffset { get; init; } = 2;

    protected override void OnFirstFrame()
    {
        // Injection must come first, since the subscription needs the bus.
        ContainerHolder.Container.Inject(this);
        Camera.Enabled = false;
        _SignalBus.Subscribe<ZoomPawnOrientationEnableSignal>(signal => Camera.Enabled = signal.ZoomEnabled, this);
    }

    protected override void OnLateFrame()
    {
        // If the parent, the service or the unit's view is missing, the camera keeps its last pose
        // for this frame.
        if (!Camera.Enabled || Transform.Parent is not { } main || _ZoomPawnOrientationService is not { } zoom
            || _ECSViewService.GetEntityView(zoom.ActiveZoomPawn) is not { } view || !view.TryGetEntityView(out CameraTargetView? unit))
        {
            return;
        }

        // Only the direction counts: normalizing it makes the distance depend on the offset, not
        // on how far away the main camera is.
        var towardsMain = (main.Position - unit.ViewRail.Project(main.Forward)).Normalized();
        Transform.Position = unit.Position + towardsMain * CameraPositionOffset + Vectors.Up * CameraHeightOffset;
        Transform.LookAt(unit.Position + Vectors.Up * CameraLookAtOffset);
    }

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);
}
