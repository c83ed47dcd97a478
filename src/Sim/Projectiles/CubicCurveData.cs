namespace Zeph.Projectiles;

/// <summary>A cubic Bézier curve on the unit square: x is the input, y the value.</summary>
public record struct CubicCurveData(Vector2 A, Vector2 B, Vector2 C, Vector2 D)
{
    /// <summary>An arch from (0, 0) to (1, 0).</summary>
    public CubicCurveData(Vector2 b, Vector2 c) : this(Vector2.Zero, b, c, Vector2.UnitX) { }

    /// <summary>The point at a parameter, which is clamped to the range from 0 to 1.</summary>
    public readonly Vector2 CubicCurve(float t) => CubicCurve(A, B, C, D, Maths.Clamp01(t));

    public static Vector2 CubicCurve(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
        QuadraticCurve(Between(a, b, t), Between(b, c, t), Between(c, d, t), t);

    public static Vector2 QuadraticCurve(Vector2 a, Vector2 b, Vector2 c, float t) => Between(Between(a, b, t), Between(b, c, t), t);

    /// <summary>Replaces <c>Vector2.Lerp</c>, which fuses the steps on some processors: every client must get the same path.</summary>
    static Vector2 Between(Vector2 from, Vector2 to, float t) => from + (to - from) * t;
}
