using Vantor.Interface;

namespace Zeph.Toolbox;

/// <summary>Transforms points with matrices, and finds the positions of interface rectangles.</summary>
public static class TransformExtension
{
    [UnusedByGame]
    public static Vector3 LocalToWorld(this Matrix4x4 matrix, Vector3 point) => Vector3.Transform(point, matrix);

    /// <summary>Zero if the matrix cannot be inverted.</summary>
    [UnusedByGame]
    public static Vector3 WorldToLocal(this Matrix4x4 matrix, Vector3 point) =>
        Matrix4x4.Invert(matrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    /// <summary>Fills the parent, at its natural scale.</summary>
    [UnusedByGame]
    public static void FullStretch(this RectTransform rectangle) => rectangle.Stretch().LocalScale = Vector3.One;

    [UnusedByGame]
    public static Vector2 GetRectTransformCenter(this RectTransform rectangle) =>
        rectangle.TransformPoint(new Vector3(rectangle.Rect.Center, 0)).AsVector2();

    /// <summary>The centre in the parent's coordinates.</summary>
    [UnusedByGame]
    public static Vector2 GetRectLocalTransformCenter(this RectTransform rectangle)
    {
        var fromPivot = rectangle.LocalRotation.Rotate(new Vector3(rectangle.Rect.Center, 0) * rectangle.LocalScale);
        return (rectangle.LocalPosition + fromPivot).AsVector2();
    }

    /// <summary>The horizontal scroll position that moves a point of a child of the content to a position in the viewport.</summary>
    /// <param name="targetScroll">The position in the viewport, from 0 at the left to 1.</param>
    /// <param name="targetElementScroll">The point of the target, from 0 at its left edge to 1.</param>
    public static float GetHorizontalNormalizedPosition(
        this ScrollView view, RectTransform target, float targetScroll, float targetElementScroll, float additionalOffset = 0) =>
        ShareOfRange(view, target, Axis.Horizontal, targetScroll, targetElementScroll, additionalOffset) ?? 0;

    /// <summary>The vertical scroll position that moves a point of a child of the content to a position in the viewport.</summary>
    /// <param name="targetScroll">The position in the viewport, from 0 at the top to 1; the scroll position runs the other way.</param>
    /// <param name="targetElementScroll">The point of the target, from 0 at its top edge to 1.</param>
    public static float GetVerticalNormalizedPosition(
        this ScrollView view, RectTransform target, float targetScroll, float targetElementScroll, float additionalOffset = 0) =>
        1 - ShareOfRange(view, target, Axis.Vertical, targetScroll, targetElementScroll, additionalOffset) ?? 0;

    /// <summary>Null if all of the content fits.</summary>
    static float? ShareOfRange(ScrollView view, RectTransform target, Axis axis, float inViewport, float inTarget, float offset)
    {
        var (content, i) = (view.Content, (int)axis);
        var place = content.ToLocal(target.WorldRect);
        float start = axis == Axis.Horizontal ? place.X - content.Rect.X : content.Rect.Max.Y - place.Max.Y;
        float point = start + Maths.Clamp01(inTarget) * place.Size[i];
        float range = content.Size[i] - view.Viewport.Size[i];
        return range > 0 ? Maths.Clamp01((point - Maths.Clamp01(inViewport) * view.Viewport.Size[i] - offset) / range) : null;
    }
}
