namespace Vantor.Interface;

/// <summary>
/// Lays out a tree: desired sizes from the leaves up, places from the root down, first all widths and then all heights. A change of a
/// desired size or a move within a layout marks the rectangle, and marked rectangles are laid out at the end of the frame. Their changes
/// mark others in turn, so the next frame checks whether anything is left to settle.
/// </summary>
sealed class LayoutPass
{
    /// <summary>The rectangles whose size depends on layout or content, parents before their children.</summary>
    readonly List<RectTransform> _Rects = [];

    /// <summary>Lays out the tree of layouts that decides a rectangle's size, and all that is active below it.</summary>
    public void Run(RectTransform rect)
    {
        rect = RootOf(rect);
        // A rectangle that stretches with its parent also depends on marked ancestors.
        for (var above = rect.Parent as RectTransform; above is not null; above = above.Parent as RectTransform)
        {
            if (above.IsMarkedForLayout)
                rect = RootOf(above);
        }

        _Rects.Clear();
        Collect(rect.Object);
        Run(Axis.Horizontal);
        Run(Axis.Vertical);
    }

    static RectTransform RootOf(RectTransform rect)
    {
        while (rect.IsInLayout)
            rect = (RectTransform)rect.Parent!;
        return rect;
    }

    void Collect(SceneObject node)
    {
        if (node.Transform is RectTransform rect)
        {
            rect.IsMarkedForLayout = false;
            if (rect is { Content: null, Element: null, Aspect: null })
                rect.ContentSize = Vector2.Zero;
            else
                _Rects.Add(rect);
        }

        foreach (var child in node.ChildSpan)
        {
            if (child.Active)
                Collect(child);
        }
    }

    void Run(Axis axis)
    {
        for (int i = _Rects.Count - 1; i >= 0; i--)
            _Rects[i].ContentSize[(int)axis] = _Rects[i].Content?.Measure(axis) ?? 0;

        foreach (var rect in _Rects)
        {
            if (!rect.IsInLayout)
                rect.FitContent(axis);
            rect.Layout?.Arrange(axis);
        }
    }
}
