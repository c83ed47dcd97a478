namespace Vantor.Interface;

/// <summary>A number between two limits. It moves the anchors of its fill and its knob inside their parent, the track.</summary>
public class Slider : Selectable, IDragHandler
{
    const int KeySteps = 20;

    float _Value;

    /// <summary>Raised on every real change, including those made by code.</summary>
    public event Action<float>? Changed;

    /// <summary>Raised on every change, even those without <see cref="Changed"/>: for labels that display the number.</summary>
    public event Action<float>? Shown;

    public float Min { get; private set; }
    public float Max { get; private set; } = 1;
    public bool WholeNumbers { get; set; }
    public RectTransform? Fill { get; init; }
    public RectTransform? Knob { get; init; }

    public float Value
    {
        get => _Value;
        set => Set(value, notify: true);
    }

    /// <summary>The value as a share of the way from the least to the most.</summary>
    public float Share
    {
        get => Maths.InverseLerp(Min, Max, _Value);
        set => Value = Maths.Lerp(Min, Max, value);
    }

    bool IDragHandler.WaitsForThreshold => false;

    public void SetRange(float min, float max)
    {
        Min = min;
        Max = max;
        Value = _Value;
    }

    public void SetWithoutEvent(float value) => Set(value, notify: false);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        var track = (Knob ?? Fill)?.Parent as RectTransform ?? RectTransform;
        if (IsInteractable)
            Share = (track.ToLocal(pointer.Position).X - track.Rect.X) / track.Size.X;
    }

    public override bool OnMove(Vector2 direction)
    {
        float step = (Max - Min) / KeySteps;
        Value += direction.X * (WholeNumbers ? Math.Max(1, MathF.Round(step)) : step);
        return direction.X != 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        SetWithoutEvent(_Value);
    }

    void Set(float value, bool notify)
    {
        float before = _Value;
        _Value = Maths.Clamp(WholeNumbers ? MathF.Round(value) : value, Min, Max);
        if (Fill is not null)
            Fill.AnchorMax = Fill.AnchorMax with { X = Share };
        if (Knob is not null)
        {
            var anchor = Knob.AnchorMax with { X = Share };
            Knob.AnchorMax = anchor;
            Knob.AnchorMin = anchor;
        }

        Shown.RaiseEach(_Value);
        if (notify && _Value != before)
            Changed.RaiseEach(_Value);
    }
}
