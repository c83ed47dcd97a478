namespace Vantor.Interface;

/// <summary>
/// Lays a tree out: wishes from the leaves up, places from the root down, first all widths and then all heights.
/// It runs whole in each frame, which costs less than keeping track of what changed and is never out of date.
/// </summary>
static class LayoutPass
{
    public static void Run(RectTransform root)
    {
        Measure(root.Object, Axis.Horizontal);
        Arrange(root.Object, Axis.Horizontal);
        Measure(root.Object, Axis.Vertical);
        Arrange(root.Object, Axis.Vertical);
    }

    static void Measure(SceneObject node, Axis axis)
    {
        var children = node.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].Active)
                Measure(children[i], axis);
        }

        if (node.Transform is RectTransform rect)
            rect.ContentSize[(int)axis] = rect.Content?.Measure(axis) ?? 0;
    }

    static void Arrange(SceneObject node, Axis axis)
    {
        if (node.Transform is RectTransform rect)
        {
            if (!rect.IsInLayout)
                rect.FitContent(axis);
            rect.Layout?.Arrange(axis);
        }

        var children = node.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].Active)
                Arrange(children[i], axis);
        }
    }
}
