namespace Zeph.CameraControl;

/// <summary>The pinch of two pointers, or else the wheel; positive zooms in.</summary>
public sealed class OnZoomInput : CameraInputSurface, IWheelHandler
{
    const string ControlPath = "<Mouse>/scroll/y";
    const float PixelsPerNotch = 15;

    float? _LastScaleDistance;
    float _Notches;
    bool _WheelEchoesPinch;

    /// <summary>This frame's zoom, in pixels of a pinch.</summary>
    public float TargetScaleDelta { get; private set; }

    /// <summary>Adds to this frame's zoom, for the wheel of a captured mouse.</summary>
    public void AddNotches(float notches) => TargetScaleDelta += notches * PixelsPerNotch;

    /// <summary>Not called while the pointer is on a list, so that scrolling does not zoom the scene behind it.</summary>
    void IWheelHandler.OnWheel(PointerEvent pointer) => _Notches += pointer.Wheel;

    protected override void OnPointersChanged() => _LastScaleDistance = null;

    protected override void OnFrame()
    {
        // A pinch is written to the wheel's control, and comes back from there a frame later as notches.
        TargetScaleDelta = _WheelEchoesPinch ? 0 : _Notches * PixelsPerNotch;
        _Notches = 0;
        _WheelEchoesPinch = Pointers.Count == 2;
        if (Pointers is not [var first, var second])
            return;
        float distance = Vector2.Distance(first.Position, second.Position);
        TargetScaleDelta = distance - _LastScaleDistance ?? 0;
        _LastScaleDistance = distance;
        App.Input[ControlPath].Write(TargetScaleDelta);
    }
}
