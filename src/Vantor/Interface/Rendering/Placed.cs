namespace Vantor.Interface;

/// <summary>What the masks above a rectangle leave of it, in the units of the outermost canvas's surface.</summary>
readonly record struct Clip(Rect Area, float Radius, Vector2 Softness)
{
    public static Clip None => new(new Rect(-1e5f, -1e5f, 2e5f, 2e5f), 0, default);
}

/// <summary>A rectangle that draws or catches the pointer, with all that it inherited in this frame.</summary>
record struct Placed(RectTransform Rect, Matrix4x4 Matrix, Clip Clip, float Opacity, bool Blocks, bool IsMirrored)
{
    /// <summary>The upright rectangle around a transformed one.</summary>
    public static Rect Around(Rect rect, in Matrix4x4 matrix)
    {
        var size =
            Vector2.Abs(new Vector2(matrix.M11, matrix.M12)) * rect.Width + Vector2.Abs(new Vector2(matrix.M21, matrix.M22)) * rect.Height;
        return new Rect(Vector2.Transform(rect.Center, matrix) - size / 2, size);
    }

    /// <summary>On the screen plates begin at a whole pixel, or their borders would blur.</summary>
    public static Vector2 WholePixel(Vector2 corner) => new(MathF.Floor(corner.X + 0.51f), MathF.Floor(corner.Y + 0.51f));

    public readonly bool Catches(Vector2 pixel) =>
        Blocks && Rect.CatchesPointer && Clip.Area.Contains(pixel) && Rect.Covers(pixel);
}
