namespace Vantor.Interface;

/// <summary>One finger or mouse button as the interface sees it. Places are pixels from the window's lower left corner.</summary>
public sealed class PointerEvent(int id)
{
    /// <summary>The id of the touch that this pointer follows.</summary>
    public int Id => id;

    public Vector2 Position { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Notches of the wheel, positive away from the player.</summary>
    public float Wheel { get; internal set; }

    /// <summary>2 for the second of two quick presses at one place.</summary>
    public int PressCount { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>The rectangle on which the pointer went down. Its handlers keep the pointer until it is up, wherever it goes.</summary>
    public RectTransform? Pressed { get; internal set; }

    internal SceneObject? PressOwner { get; set; }
    internal SceneObject? DragOwner { get; set; }
}

// An event goes to the nearest object at or above the hit that has a handler for it, and there to every enabled one.

public interface IPressHandler
{
    void OnPointerDown(PointerEvent pointer) { }

    /// <summary>Follows each press, also when code releases the pointer or a drag handler above takes it over.</summary>
    void OnPointerUp(PointerEvent pointer) { }

    /// <summary>The pointer went down and up on the same object, and nothing above dragged it.</summary>
    void OnClick(PointerEvent pointer) { }
}

public interface IDragHandler
{
    /// <summary>Off: dragging begins with the first movement, as on a slider.</summary>
    bool WaitsForThreshold => true;

    /// <summary>The pointer went down on something that can be dragged.</summary>
    void OnDragPossible(PointerEvent pointer) { }

    void OnDragBegin(PointerEvent pointer) { }

    void OnDrag(PointerEvent pointer) { }

    void OnDragEnd(PointerEvent pointer) { }
}

public interface IWheelHandler
{
    void OnWheel(PointerEvent pointer);
}

/// <summary>Unlike the others, this reaches every handler from the hit upwards.</summary>
public interface IHoverHandler
{
    void OnHover(bool inside);
}
