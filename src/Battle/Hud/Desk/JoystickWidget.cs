namespace Zeph.Hud.Desk;

/// <summary>A thumb stick on the screen. The first pointer that goes down on it holds it; its base can follow that pointer.</summary>
public sealed class JoystickWidget : Widget, IPressHandler, IDragHandler
{
    int _PointerId;
    Vector2 _LastPosition, _StartJoystickPosition;

    public required RectTransform JoystickContainer { get; init; }

    /// <summary>A child of the base.</summary>
    public required RectTransform HandleRoot { get; init; }

    /// <summary>Units from the middle at which the stick is fully tilted.</summary>
    public float MaxOffsetRadius { get; init; } = 100;

    /// <summary>Whether the base jumps under the pointer that takes the stick.</summary>
    public bool MoveContainer { get; init; }

    /// <summary>The share of the distance by which a movable base follows a pointer outside its rim, each frame.</summary>
    public float FloatingDamping { get; init; }

    public bool DisableJoystickWhenInactive { get; init; }

    /// <summary>The input action that gets the tilt, if any.</summary>
    public string? ActionName { get; init; }

    /// <summary>The tilt, at most 1 long.</summary>
    public Vector2 Value { get; private set; }
    public bool HasTouch { get; private set; }

    /// <summary>How many radii the pointer is beyond the rim.</summary>
    public float OffsetOverdraft { get; private set; }

    bool IDragHandler.WaitsForThreshold => false;

    /// <summary>Tilts the stick by keys or a gamepad, unless a pointer holds it.</summary>
    public void Show(Vector2 tilt)
    {
        if (!HasTouch)
            HandleRoot.AnchoredPosition = tilt * MaxOffsetRadius;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (HasTouch)
            return;
        HasTouch = true;
        _PointerId = pointer.Id;
        JoystickContainer.Shown(true);
        if (MoveContainer)
            JoystickContainer.AnchoredPosition = PlaceOf(pointer);
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (HasTouch && pointer.Id == _PointerId)
            _LastPosition = PlaceOf(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (HasTouch && pointer.Id == _PointerId)
            ResetJoystickPosition();
    }

    public void ResetJoystickPosition()
    {
        HasTouch = false;
        OffsetOverdraft = 0;
        JoystickContainer.Shown(!DisableJoystickWhenInactive).AnchoredPosition = _StartJoystickPosition;
        Tilt(Vector2.Zero);
    }

    protected override void OnCreated()
    {
        RectTransform.CatchesPointer = true;
        _StartJoystickPosition = JoystickContainer.AnchoredPosition;
        JoystickContainer.Shown(!DisableJoystickWhenInactive);
    }

    protected override void OnDisabled()
    {
        if (HasTouch)
            ResetJoystickPosition();
    }

    protected override void OnFrame()
    {
        if (!HasTouch)
            return;
        var pull = (_LastPosition - JoystickContainer.AnchoredPosition) / MaxOffsetRadius;
        OffsetOverdraft = Math.Max(pull.Length() - 1, 0);
        Tilt(pull.ClampLength(1));
        if (MoveContainer)
            JoystickContainer.AnchoredPosition += Value * OffsetOverdraft * MaxOffsetRadius * Maths.Clamp01(FloatingDamping);
    }

    Vector2 PlaceOf(PointerEvent pointer) => RectTransform.ToLocal(pointer.Position) - RectTransform.Rect.Center;

    void Tilt(Vector2 tilt)
    {
        Value = tilt;
        HandleRoot.AnchoredPosition = tilt * MaxOffsetRadius;
        if (ActionName is not null)
            App.Input.FindAction(ActionName)?.Write(tilt);
    }
}
