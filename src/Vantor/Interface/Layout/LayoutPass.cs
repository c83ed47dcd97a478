namespace Vantor.Interface;

/// <summary>
/// Lays a tree out: wishes from the leaves up, places from the root down, first all widths and then all heights.
/// It runs whole in each frame, which costs less than keeping track of what changed and is never out of date.
/// </summary>
sealed class LayoutPass
{
    /// <summary>Those that have a say in their size, parents before their children.</summary>
    readonly List<RectTransform> _Rects = [];

    public void Run(RectTransform root)
    {
        _Rects.Clear();
        Collect(root.Object);
        Run(Axis.Horizontal);
        Run(Axis.Vertical);
    }

    void Collect(SceneObject node)
    {
        if (node.Transform is RectTransform rect)
        {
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
