/*
 * Draws a debug arrow: one shaft line plus four strokes for its head.
 */
namespace Zeph.Toolbox;

/// <summary>Line drawings for developers; each is visible for one frame.</summary>
public static class DebugDrawUtils
{
    public static void DrawArrow(Vector3 start, Vector3 end, Color color, float arrowHeadLength, float arrowHeadAngle)
    {
        // A zero-length arrow has no direction to turn the head by.
        if (start == end)
            return;

        var lines = App.Current.Graphics.DebugLines;
        var look = Rotations.Look(end - start);
        lines.Line(start, end, color);
        // Turning about both signs of two axes spreads the strokes to four sides.
        foreach (var axis in (ReadOnlySpan<Vector3>)[Vectors.Right, -Vectors.Right, Vectors.Up, -Vectors.Up])
            lines.Line(end, end - (look * Rotations.AngleAxis(arrowHeadAngle, axis)).Forward() * arrowHeadLength, color);
    }
}
