namespace Vantor.Interface;

public static partial class Ui
{
    public static T Sized<T>(this T element, float width, float height) where T : IElement
    {
        element.RectTransform.OwnSize = new Vector2(width, height);
        return element;
    }

    public static T Sized<T>(this T element, float side) where T : IElement => element.Sized(side, side);

    /// <summary>
    /// Attaches the element to a point of its parent, outside any layout. Offsets run inwards from an edge; from the middle, right and up.
    /// </summary>
    /// <param name="pivot">The element's own point that is placed; by default the same as the parent's.</param>
    public static T At<T>(this T element, Anchor anchor, float x = 0, float y = 0, Anchor? pivot = null) where T : IElement
    {
        var rect = element.RectTransform;
        var point = PointOf(anchor);
        rect.IgnoresLayout = true;
        rect.AnchorMax = point;
        rect.AnchorMin = point;
        rect.Pivot = PointOf(pivot ?? anchor);
        rect.AnchoredPosition = new Vector2(point.X == 1 ? -x : x, point.Y == 1 ? -y : y);
        return element;
    }

    /// <summary>Makes the element fill its parent, outside any layout.</summary>
    public static T Stretch<T>(this T element, Insets insets = default) where T : IElement
    {
        var rect = element.RectTransform;
        rect.IgnoresLayout = true;
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SetOffsets(new Vector2(insets.Left, insets.Bottom), new Vector2(-insets.Right, -insets.Top));
        return element;
    }

    /// <summary>Places the element along a whole edge of its parent, outside any layout; the centre means across the middle.</summary>
    /// <param name="margin">Stays free at both ends.</param>
    public static T Along<T>(this T element, Anchor edge, float thickness, float inwards = 0, float margin = 0) where T : IElement
    {
        bool upright = edge is Anchor.Left or Anchor.Right;
        int along = upright ? 1 : 0;
        var rect = element.At(edge, upright ? inwards : 0, upright ? 0 : inwards).RectTransform;
        rect.AnchorMin = rect.AnchorMin.WithElement(along, 0);
        rect.AnchorMax = rect.AnchorMax.WithElement(along, 1);
        rect.OwnSize = new Vector2(thickness).WithElement(along, -2 * margin);
        return element;
    }

    /// <summary>Turns the element clockwise.</summary>
    public static T Turned<T>(this T element, float degrees) where T : IElement
    {
        element.RectTransform.LocalEuler = new Vector3(0, 0, -degrees);
        return element;
    }

    /// <summary>Lets the element take the spare room of its row or column.</summary>
    public static T Grow<T>(this T element, float share = 1) where T : IElement
    {
        var layout = element.RectTransform.Object.GetOrAdd<LayoutElement>();
        layout.FlexibleHeight = share;
        layout.FlexibleWidth = share;
        return element;
    }

    /// <summary>Empty room that pushes what follows to the end of a row or column.</summary>
    public static RectTransform Spacer(this IElement parent) => parent.Box("spacer").Grow();

    public static RectTransform Row(
        this IElement parent, float spacing = 0, Insets padding = default, Align along = Align.Start, Align across = Align.Center) =>
        parent.Box("row").AsRow(spacing, padding, along, across);

    public static RectTransform Column(
        this IElement parent, float spacing = 0, Insets padding = default, Align along = Align.Start, Align across = Align.Stretch) =>
        parent.Box("column").AsColumn(spacing, padding, along, across);

    public static T AsRow<T>(
        this T element, float spacing = 0, Insets padding = default, Align along = Align.Start, Align across = Align.Center)
        where T : IElement
    {
        element.Add(new StackLayout { Direction = Axis.Horizontal, Spacing = spacing, Padding = padding, Along = along, Across = across });
        return element;
    }

    public static T AsColumn<T>(
        this T element, float spacing = 0, Insets padding = default, Align along = Align.Start, Align across = Align.Stretch)
        where T : IElement
    {
        element.Add(new StackLayout { Direction = Axis.Vertical, Spacing = spacing, Padding = padding, Along = along, Across = across });
        return element;
    }

    /// <param name="columns">0 takes as many as fit.</param>
    public static T AsGrid<T>(this T element, Vector2 cell, float spacing = 12, int columns = 0) where T : IElement
    {
        element.Add(new GridLayout { CellSize = cell, Spacing = new Vector2(spacing), Columns = columns });
        return element;
    }

    /// <summary>An anchor's point in shares of width and height, from the lower left corner.</summary>
    public static Vector2 PointOf(Anchor anchor) => new Vector2((int)anchor % 3, (int)anchor / 3) / 2;
}
