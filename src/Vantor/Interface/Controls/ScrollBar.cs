namespace Vantor.Interface;

/// <summary>Shows the position of a scroll view, which can be changed by dragging the bar. It hides while everything fits.</summary>
public sealed class ScrollBar : Selectable, IDragHandler
{
    const float MinThumbLength = 32;

    float _Grip;

    public required ScrollView View { get; init; }
    public required RectTransform Thumb { get; init; }
    public Axis Direction { get; init; } = Axis.Vertical;

    /// <summary>The focus stops at the bar if the view contains no controls, as with a long text.</summary>
    internal override bool IsFocusStop => CanScroll && View.Content.Object.Find<Selectable>(Scope.Descendants) is null;

    bool IDragHandler.WaitsForThreshold => false;

    int Index => (int)Direction;

    bool CanScroll => View.Range[Index] > 0.5f;

    float ThumbShare => Maths.Clamp(View.Viewport.Size[Index] / View.Content.Size[Index], MinThumbLength / RectTransform.Size[Index], 1);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        float onThumb = ShareAt(pointer) - Thumb.AnchorMin[Index];
        _Grip = onThumb >= 0 && onThumb <= ThumbShare ? onThumb : ThumbShare / 2;
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer) =>
        View.NormalizedPosition =
            View.NormalizedPosition.WithElement(Index, Maths.InverseLerp(0, 1 - ThumbShare, ShareAt(pointer) - _Grip));

    public override bool OnMove(Vector2 direction) => View.Nudge(direction);

    protected override void OnLateFrame()
    {
        RectTransform.CatchesPointer = CanScroll;
        Thumb.Object.Active = CanScroll;
        float start = View.NormalizedPosition[Index] * (1 - ThumbShare);
        Thumb.AnchorMin = Thumb.AnchorMin.WithElement(Index, start);
        Thumb.AnchorMax = Thumb.AnchorMax.WithElement(Index, start + ThumbShare);
    }

    float ShareAt(PointerEvent pointer) => ((RectTransform.ToLocal(pointer.Position) - RectTransform.Rect.Min) / RectTransform.Size)[Index];
}
