namespace Vantor.Interface;

/// <summary>A place with a size, tied to its parent's rectangle by anchors. The origin is the pivot, and y points up.</summary>
public sealed class RectTransform : Transform, IElement
{
    Vector2 _SizeDelta;
    Vector2 _OwnSize;
    ILayoutContent? _MeasuredGraphic;

    /// <summary>The size that the rectangle's text or layout wanted in the last layout pass.</summary>
    internal Vector2 ContentSize;

    public event Action? SizeChanged;
    public event Action? ParentChanged;

    /// <summary>
    /// In shares of the parent's rectangle. Along an axis on which the two anchors differ, this rectangle stretches with the parent.
    /// </summary>
    public Vector2 AnchorMin { get; set => Change(ref field, value); } = new(0.5f);
    public Vector2 AnchorMax { get; set => Change(ref field, value); } = new(0.5f);

    /// <summary>The point around which the rectangle turns and grows, in shares of its size.</summary>
    public Vector2 Pivot { get; set => Change(ref field, value); } = new(0.5f);

    /// <summary>The position of the pivot relative to the anchors.</summary>
    public Vector2 AnchoredPosition { get; set => Change(ref field, value); }

    /// <summary>How much larger the rectangle is than the span of its anchors. Layouts respect a size that was set here.</summary>
    public Vector2 SizeDelta
    {
        get => _SizeDelta;
        set
        {
            _OwnSize = Vector2.ConditionalSelect(Vector2.Equals(value, _SizeDelta), _OwnSize, value);
            Change(ref _SizeDelta, value);
        }
    }

    /// <summary>The size that was set. Along an axis where this is 0, its content or the layout above decides.</summary>
    public Vector2 OwnSize
    {
        get => _OwnSize;
        set
        {
            if (_OwnSize != value)
                MarkForLayout();
            _OwnSize = value;
            Change(ref _SizeDelta, value);
        }
    }

    /// <summary>The rectangle's lower left corner relative to the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - SizeDelta * Pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The rectangle's upper right corner relative to the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => OffsetMin + SizeDelta;
        set => SetOffsets(OffsetMin, value);
    }

    public override Vector3 LocalPosition
    {
        get => base.LocalPosition;
        set
        {
            base.LocalPosition = value;
            AnchoredPosition = value.AsVector2() - AnchorPoint;
        }
    }

    /// <summary>The rectangle in its own coordinates.</summary>
    public Rect Rect { get; private set; }
    public Vector2 Size => Rect.Size;

    /// <summary>The upright rectangle around this one; on the screen that is in pixels.</summary>
    public Rect WorldRect => Placed.Around(Rect, Matrix);

    /// <summary>Whether the rectangle's left is seen on the right.</summary>
    internal bool IsMirrored => IsTurnedRound != (Above?.IsMirrored == true);

    /// <summary>Whether the rectangle's own scale mirrors it, because of the language.</summary>
    internal bool IsTurnedRound { get; set; }

    /// <summary>Whether a row, column or grid above leaves the rectangle where it is.</summary>
    public bool IgnoresLayout
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkForLayout();
            (Parent as RectTransform)?.MarkForLayout();
        }
    }

    /// <summary>Whether the rectangle can be hit, so that it blocks things behind it. Controls and panels switch this on.</summary>
    public bool CatchesPointer { get; set; }

    /// <summary>Only the disc inside the rectangle can be hit.</summary>
    public bool IsRound { get; set; }

    /// <summary>The nearest canvas at or above the rectangle.</summary>
    public Canvas? Canvas => OwnCanvas ?? CanvasAbove;

    /// <summary>The combined opacity of the groups at and above the rectangle.</summary>
    public float Opacity => (Group?.Alpha ?? 1) * (Group?.IgnoreParent == true ? 1 : Above?.Opacity ?? 1);

    RectTransform IElement.RectTransform => this;

    // Running components register here, so that the passes of each frame need not search for them.
    internal Graphic? Graphic
    {
        get;
        set
        {
            field = value;
            var measured = value as ILayoutContent;
            if (measured != _MeasuredGraphic)
                MarkForLayout();
            _MeasuredGraphic = measured;
        }
    }

    internal Canvas? OwnCanvas { get; set; }
    internal CanvasGroup? Group { get; set; }
    internal Mask? Mask { get; set; }

    internal LayoutGroup? Layout
    {
        get;
        set
        {
            field = value;
            MarkForLayout();
        }
    }

    internal LayoutElement? Element
    {
        get;
        set
        {
            field = value;
            MarkForLayout();
        }
    }

    internal AspectFitter? Aspect
    {
        get;
        set
        {
            field = value;
            MarkForLayout();
        }
    }

    /// <summary>Waits for the end of the frame to be laid out.</summary>
    internal bool IsMarkedForLayout { get; set; }

    internal ILayoutContent? Content => Layout ?? _MeasuredGraphic;
    internal Canvas? CanvasAbove => Above?.Canvas;
    internal Rect ParentRect => (Parent as RectTransform)?.Rect ?? default;
    internal bool IsInLayout => !IgnoresLayout && Parent is RectTransform { Layout: not null };

    public bool GroupsAllowInteraction =>
        Group?.Interactable != false && (Group?.IgnoreParent == true || Above?.GroupsAllowInteraction != false);

    Vector2 AnchorPoint => ParentRect.Min + ParentRect.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);

    RectTransform? Above
    {
        get
        {
            var above = Parent;
            while (above is not (null or RectTransform))
                above = above.Parent;
            return above as RectTransform;
        }
    }

    public void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + (max - min) * Pivot;
    }

    /// <summary>A pixel of the window in this rectangle's coordinates.</summary>
    public Vector2 ToLocal(Vector2 pixel) => InverseTransformPoint(new Vector3(pixel, 0)).AsVector2();

    /// <summary>An upright rectangle of the window in this one's coordinates.</summary>
    public Rect ToLocal(Rect pixels)
    {
        Vector2 first = ToLocal(pixels.Min), second = ToLocal(pixels.Max);
        return Rect.FromCorners(Vector2.Min(first, second), Vector2.Max(first, second));
    }

    public bool Covers(Vector2 pixel)
    {
        if (!WorldRect.Contains(pixel))
            return false;

        var point = ToLocal(pixel);
        return IsRound ? Vector2.Distance(point, Rect.Center) <= Math.Min(Size.X, Size.Y) / 2 : Rect.Contains(point);
    }

    /// <summary>Lays out the rectangle's layout tree and everything below now instead of at the end of the frame.</summary>
    public void RebuildLayoutNow() => new LayoutPass().Run(this);

    /// <summary>Call this after a change that affects the rectangle's size or its place in a layout.</summary>
    internal void MarkForLayout()
    {
        if (IsMarkedForLayout || Object is null)
            return;
        IsMarkedForLayout = true;
        Object.App.Interface.MarkedForLayout.Add(this);
    }

    /// <summary>A length that no layout may stretch.</summary>
    internal float? FixedLength(Axis axis) =>
        Element?.Preferred(axis) ?? Aspect?.Length(axis) ?? (_OwnSize[(int)axis] > 0 ? _OwnSize[(int)axis] : null);

    internal float DesiredLength(Axis axis) => Math.Max(FixedLength(axis) ?? ContentSize[(int)axis], Element?.Min(axis) ?? 0);

    /// <summary>Places the rectangle at this distance from its parent's left or upper edge.</summary>
    internal void Place(Axis axis, float start, float length)
    {
        int index = (int)axis;
        float position = axis == Axis.Horizontal ? start + length * Pivot.X : -start - length * (1 - Pivot.Y);
        AnchorMax = Vector2.UnitY;
        AnchorMin = Vector2.UnitY;
        Change(ref _SizeDelta, _SizeDelta.WithElement(index, length));
        AnchoredPosition = AnchoredPosition.WithElement(index, position);
    }

    internal void FitContent(Axis axis)
    {
        int index = (int)axis;
        float span = ParentRect.Size[index] * (AnchorMax[index] - AnchorMin[index]);
        bool hugs = (Content is not null || Element is not null) && AnchorMin[index] == AnchorMax[index];
        if (hugs || Aspect?.Length(axis) is not null)
            Change(ref _SizeDelta, _SizeDelta.WithElement(index, DesiredLength(axis) - span));
    }

    protected internal override void OnParentChanged()
    {
        base.OnParentChanged();
        // Only an outermost canvas is mirrored, and this one may have been outermost until now.
        if (OwnCanvas is not null)
            IsTurnedRound = false;
        Refresh();
        ParentChanged.RaiseEach();
    }

    protected internal override void OnChildrenChanged()
    {
        if (Layout is not null)
            MarkForLayout();
    }

    void Change(ref Vector2 stored, Vector2 value)
    {
        if (stored.Equals(value))
            return;
        stored = value;
        Refresh();
    }

    void Refresh()
    {
        // A layout puts its members back, and a proportion can follow the parent's size.
        if (IsInLayout || Aspect is not null)
            MarkForLayout();

        base.LocalPosition = new Vector3(AnchorPoint + AnchoredPosition, base.LocalPosition.Z);
        var size = ParentRect.Size * (AnchorMax - AnchorMin) + _SizeDelta;
        var before = Rect;
        Rect = new Rect(-size * Pivot, size);
        if (Rect == before)
            return;

        Graphic?.MarkDirty();
        var children = Object?.Children ?? [];
        for (int i = 0; i < children.Count; i++)
            (children[i].Transform as RectTransform)?.Refresh();
        if (size == before.Size)
            return;
        if (Content is not null || Element is not null)
            MarkForLayout();
        SizeChanged.RaiseEach();
    }
}
