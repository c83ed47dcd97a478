using Vantor.Controls;

namespace Vantor.Interface;

/// <summary>Holds an input control down while it is pressed, so that it drives the same actions as a key.</summary>
public class OnScreenButton : Selectable
{
    public OnScreenButton() => Navigable = false;

    /// <summary>Like "&lt;Keyboard&gt;/space".</summary>
    public required string ControlPath { get; init; }

    /// <summary>It also looks pressed while the key itself is.</summary>
    public override bool IsPressed => base.IsPressed || (Control.IsDown && !App.Input.IsTyping);

    Control Control => field ??= App.Input[ControlPath];

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (IsInteractable)
            Control.Write(1);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        Control.Write(0);
    }

    protected override void OnFrame()
    {
        if (base.IsPressed && !IsInteractable)
            Layer.Pointers.Release(Object);
    }

    protected override void OnDisabled()
    {
        if (base.IsPressed)
            Control.Write(0);
        base.OnDisabled();
    }
}

/// <summary>Tilts a stick by how far the pointer is from its middle.</summary>
public class OnScreenStick : Widget, IPressHandler, IDragHandler
{
    /// <summary>Like "&lt;Gamepad&gt;/rightStick".</summary>
    public required string ControlPath { get; init; }
    public RectTransform? Knob { get; init; }

    /// <summary>Units from the middle at which the tilt is full.</summary>
    public float Reach { get; set; } = 50;

    bool IDragHandler.WaitsForThreshold => false;

    public void OnPointerDown(PointerEvent pointer) => OnDrag(pointer);

    public void OnDrag(PointerEvent pointer) => Tilt(RectTransform.GroupsAllowInteraction
        ? ((RectTransform.ToLocal(pointer.Position) - RectTransform.Rect.Center) / Reach).ClampLength(1)
        : default);

    public void OnPointerUp(PointerEvent pointer) => Tilt(default);

    protected override void OnCreated() => RectTransform.CatchesPointer = true;

    protected override void OnDisabled() => Tilt(default);

    void Tilt(Vector2 tilt)
    {
        App.Input[ControlPath].Write(tilt);
        Knob?.AnchoredPosition = tilt * Reach;
    }
}

/// <summary>Reports how far a pointer is dragged across it, in pixels: what turns the camera.</summary>
public class OnScreenPad : Widget, IDragHandler
{
    /// <summary>Like "&lt;Touchscreen&gt;/touch9/delta".</summary>
    public required string ControlPath { get; init; }

    bool IDragHandler.WaitsForThreshold => false;

    public void OnDrag(PointerEvent pointer)
    {
        if (RectTransform.GroupsAllowInteraction)
            App.Input[ControlPath].Write(pointer.Delta);
    }

    protected override void OnCreated() => RectTransform.CatchesPointer = true;
}
