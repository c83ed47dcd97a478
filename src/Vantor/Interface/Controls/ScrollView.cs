namespace Vantor.Interface;

/// <summary>Moves content that is larger than its viewport, by wheel or by dragging. The content hangs by its top left corner.</summary>
public class ScrollView : Widget, IDragHandler, IWheelHandler
{
    const float UnitsPerNotch = 90;
    const float GlidePerSecond = 14;
    const float FlingSeconds = 0.15f;
    const float RevealMargin = 8;

    Vector2 _Target;
    Vector2 _Speed;
    Vector2 _Grip;
    bool _Gliding;

    /// <summary>Raised with the normalised position after every move, including those made by code.</summary>
    public event Action<Vector2>? Changed;

    public event Action? DragBegan;

    /// <summary>The player has taken hold of it, by the pointer or the wheel.</summary>
    public event Action? Touched;

    public required RectTransform Viewport { get; init; }
    public required RectTransform Content { get; init; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public bool IsDragged { get; private set; }

    /// <summary>How much of the content does not fit.</summary>
    public Vector2 Range => Vector2.Max(Content.Size - Viewport.Size, Vector2.Zero) * new Vector2(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    /// <summary>How much of the content is hidden on the left and at the top.</summary>
    public Vector2 Offset
    {
        get => Content.AnchoredPosition * new Vector2(-1, 1);
        set
        {
            _Gliding = false;
            MoveTo(value);
        }
    }

    /// <summary>0 to 1 from left to right and from bottom to top. Content that fits stands at the top left.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(Maths.InverseLerp(0, Range.X, Offset.X), 1 - Maths.InverseLerp(0, Range.Y, Offset.Y));
        set
        {
            Content.RebuildLayoutNow();
            Offset = new Vector2(value.X, 1 - value.Y) * Range;
        }
    }

    public void GlideTo(Vector2 offset) => (_Target, _Gliding) = (Vector2.Clamp(offset, Vector2.Zero, Range), true);

    /// <summary>Scrolls by a number of wheel notches (y up); false when it cannot go further that way.</summary>
    public bool Nudge(Vector2 notches)
    {
        var from = _Gliding ? _Target : Offset;
        GlideTo(from + notches * new Vector2(UnitsPerNotch, -UnitsPerNotch));
        return _Target != from;
    }

    /// <summary>Scrolls just far enough to show something that lies in the content.</summary>
    public void Reveal(RectTransform item, bool atOnce = false)
    {
        Content.RebuildLayoutNow();
        var place = Content.ToLocal(item.WorldRect);
        var near = new Vector2(place.X - Content.Rect.X, Content.Rect.Max.Y - place.Max.Y);
        var far = near + place.Size;
        var margin = new Vector2(RevealMargin);
        var offset = Vector2.Min(Vector2.Max(Offset, far + margin - Viewport.Size), near - margin);
        if (atOnce)
            Offset = offset;
        else
            GlideTo(offset);
    }

    public virtual void OnDragPossible(PointerEvent pointer)
    {
        _Gliding = false;
        Touched.RaiseEach();
    }

    public virtual void OnDragBegin(PointerEvent pointer)
    {
        IsDragged = true;
        _Speed = default;
        _Target = Offset;
        _Grip = Offset - OffsetOf(pointer.PressPosition);
        DragBegan.RaiseEach();
    }

    public virtual void OnDrag(PointerEvent pointer) => Offset = _Grip + OffsetOf(pointer.Position);

    public virtual void OnDragEnd(PointerEvent pointer)
    {
        IsDragged = false;
        GlideTo(Offset + _Speed * FlingSeconds);
    }

    public virtual void OnWheel(PointerEvent pointer)
    {
        Touched.RaiseEach();
        Nudge(Vertical ? new Vector2(0, pointer.Wheel) : new Vector2(-pointer.Wheel, 0));
    }

    protected override void OnCreated()
    {
        RectTransform.CatchesPointer = true;
        Content.SizeChanged += KeepInRange;
        Viewport.SizeChanged += KeepInRange;
    }

    protected override void OnFrame()
    {
        if (IsDragged && FrameSeconds > 0)
        {
            _Speed = Vector2.Lerp(_Speed, (Offset - _Target) / FrameSeconds, 0.5f);
            _Target = Offset;
        }

        if (!_Gliding)
            return;

        _Target = Vector2.Min(_Target, Range);
        _Gliding = Vector2.Distance(Offset, _Target) > 0.5f;
        MoveTo(_Gliding ? Vector2.Lerp(Offset, _Target, Maths.ApproachShare(GlidePerSecond, FrameSeconds)) : _Target);
    }

    Vector2 OffsetOf(Vector2 pixel) => Viewport.ToLocal(pixel) * new Vector2(-1, 1);

    void KeepInRange() => MoveTo(Offset);

    void MoveTo(Vector2 offset)
    {
        offset = Vector2.Clamp(offset, Vector2.Zero, Range);
        if (offset == Offset)
            return;

        Content.AnchoredPosition = offset * new Vector2(-1, 1);
        Changed.RaiseEach(NormalizedPosition);
    }
}
