namespace Zeph.CameraControl;

/// <summary>The drag of a single pointer, which turns the camera. With a second one down it is a pinch and turns nothing.</summary>
public sealed class OnScreenDragInput : CameraInputSurface
{
    const string ControlPath = "<Touchscreen>/touch9/delta";

    PointerEvent? _Dragging;
    Vector2 _LastPointerPos, _Moved;

    /// <summary>This frame's drag, in units of the canvas.</summary>
    public Vector2 TargetTouchDelta { get; private set; }

    /// <summary>Adds to this frame's drag, for a mouse or stick that turns the view without dragging.</summary>
    public void AddDrag(Vector2 units) => TargetTouchDelta += units;

    public override void ClearInput()
    {
        base.ClearInput();
        TargetTouchDelta = _Moved = Vector2.Zero;
    }

    protected override void OnPointersChanged()
    {
        // At a low frame rate much of a flick happens in the frame in which it ends.
        if (Pointers.Count == 0)
            Gather();
        _Dragging = Pointers is [var only] ? only : null;
        _LastPointerPos = _Dragging?.Position ?? default;
    }

    protected override void OnFrame()
    {
        Gather();
        TargetTouchDelta = _Moved / (RectTransform.Canvas?.ScaleFactor ?? 1);
        _Moved = Vector2.Zero;
        App.Input[ControlPath].Write(TargetTouchDelta);
    }

    void Gather()
    {
        if (_Dragging is { } pointer)
        {
            _Moved += pointer.Position - _LastPointerPos;
            _LastPointerPos = pointer.Position;
        }
    }
}
