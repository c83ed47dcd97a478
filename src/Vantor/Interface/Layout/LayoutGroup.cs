namespace Vantor.Interface;

/// <summary>Places its active children. Without a size of its own, its rectangle hugs them.</summary>
public abstract class LayoutGroup : LayoutWidget, ILayoutContent
{
    public Insets Padding { get; set => Change(ref field, value); }

    /// <summary>The children that take part, in order.</summary>
    protected List<RectTransform> Members { get; } = [];

    public float Measure(Axis axis)
    {
        Members.Clear();
        foreach (var child in Object.ChildSpan)
        {
            if (child is { Active: true, Transform: RectTransform { IgnoresLayout: false } member })
                Members.Add(member);
        }

        return MeasureMembers(axis) + Padding.Both(axis);
    }

    internal void Arrange(Axis axis) => Arrange(axis, Padding.Before(axis), RectTransform.Size[(int)axis] - Padding.Both(axis));

    protected abstract float MeasureMembers(Axis axis);

    /// <summary>Places the members in the room that begins at this distance from the left or the top.</summary>
    protected abstract void Arrange(Axis axis, float start, float room);

    protected override void OnEnabled() => RectTransform.Layout = this;

    protected override void OnDisabled() => RectTransform.Layout = null;
}
