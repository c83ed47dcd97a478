/*
 * Evaluates Bézier curves by repeated interpolation between control points.
 */
namespace ObjectScatter;

/// <summary>Points of curves, for shares from 0 to 1.</summary>
static class Bezier
{
    public static Vector2 EvaluateQuadratic(Vector2 a, Vector2 b, Vector2 c, float t)
    {
        // Shares outside 0 to 1 give the end points, as 1.2 gives c.
        t = Maths.Clamp01(t);
        return Vector2.Lerp(Vector2.Lerp(a, b, t), Vector2.Lerp(b, c, t), t);
    }

    public static Vector2 EvaluateCubic(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
        Vector2.Lerp(EvaluateQuadratic(a, b, c, t), EvaluateQuadratic(b, c, d, t), Maths.Clamp01(t));
}
