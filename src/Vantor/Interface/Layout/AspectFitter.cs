namespace Vantor.Interface;

public enum AspectMode
{
    WidthSetsHeight,
    HeightSetsWidth,
    FitInParent,
    CoverParent,
}

/// <summary>Keeps a rectangle's width and height in proportion.</summary>
public sealed class AspectFitter : LayoutWidget
{
    /// <summary>Width divided by height.</summary>
    public float Ratio { get; set => Change(ref field, Maths.AtLeast(value, 0.001f)); } = 1;

    public AspectMode Mode { get; set => Change(ref field, value); }

    /// <summary>The length that the proportion requires; null on the leading axis.</summary>
    internal float? Length(Axis axis)
    {
        var room = RectTransform.ParentRect.Size;
        float? width = Mode switch
        {
            AspectMode.WidthSetsHeight => axis == Axis.Vertical ? RectTransform.Size.X : null,
            AspectMode.HeightSetsWidth => axis == Axis.Horizontal ? RectTransform.Size.Y * Ratio : null,
            AspectMode.FitInParent => Math.Min(room.X, room.Y * Ratio),
            _ => Math.Max(room.X, room.Y * Ratio),
        };
        return axis == Axis.Horizontal ? width : width / Ratio;
    }

    protected override void OnEnabled() => RectTransform.Aspect = this;

    protected override void OnDisabled() => RectTransform.Aspect = null;
}
