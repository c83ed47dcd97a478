/*
 * Lays out a list in a single row and keeps widgets only for the items near the viewport. Rebuild
 * sizes the content and goes back to the start; RefreshWidgets then gives widgets outside the
 * range to the pool and takes others for the items that lack one. Both need the pool and the
 * widget size that Initialize stores.
 */
using Vantor.Interface;

namespace Quill.UI.FastScroll;

/// <summary>One row from left to right, as high as the content less its padding.</summary>
[UnusedByGame]
public abstract class FastScrollHorizontalLayout : FastScrollLayout
{
    public float Spacing { get; init; }

    /// <summary>
    /// The extra one covers items cut at both edges: a viewport of 900 with a step of 300, scrolled
    /// by 100, touches 4.
    /// </summary>
    public override int ColumnMaxCount => Maths.CeilToInt(View.Viewport.Size.X / Step) + 1;
    public override int RowMaxCount => 1;

    float Step => WidgetSize.X + Spacing;

    public override void Rebuild()
    {
        // No spacing follows the last item: three of 100 with a spacing of 10 need 320. Max keeps
        // an empty list from giving a negative width.
        float width = Padding.Both(Axis.Horizontal) + Math.Max(0, DataList.Count * Step - Spacing);
        View.Content.OwnSize = View.Content.OwnSize with { X = width };
        View.Offset = View.Offset with { X = 0 };
        RefreshWidgets(force: true);
    }

    public override void RefreshWidgets(bool force)
    {
        int first = Maths.Clamp(Maths.FloorToInt((View.Offset.X - Padding.Left) / Step), 0, DataList.Count);
        int end = Math.Min(first + ColumnMaxCount, DataList.Count);
        // FindAll returns a list of its own, so WidgetList can shrink during the loop.
        foreach (var gone in WidgetList.FindAll(widget => widget.LayoutIndex < first || widget.LayoutIndex >= end))
        {
            WidgetList.Remove(gone);
            WidgetPool.Push(gone);
        }

        for (int index = first; index < end; index++)
        {
            var shown = WidgetList.Find(widget => widget.LayoutIndex == index);
            if (shown is null || force)
                (shown ?? Add(index)).Setup(DataList[index]);
        }
    }

    protected override void RefreshWidgetOnContentSizeChanged(IFastScrollLayoutWidget widget) =>
        widget.Sized(WidgetSize.X, View.Content.Size.Y - Padding.Both(Axis.Vertical));

    IFastScrollLayoutWidget Add(int index)
    {
        var widget = WidgetPool.Pop(DataList[index]);
        widget.LayoutIndex = index;
        widget.RectTransform.Object.SetParent(View.Content.Object);
        widget.RectTransform.LocalScale = Vector3.One;
        widget.At(Anchor.TopLeft, Padding.Left + Step * index, Padding.Top);
        RefreshWidgetOnContentSizeChanged(widget);
        WidgetList.Add(widget);
        return widget;
    }
}
