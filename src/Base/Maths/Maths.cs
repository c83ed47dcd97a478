namespace Vantor;

/// <summary>
/// Number helpers with defined results at the limits, so that every machine and every feature agrees on them. Angles are in degrees.
/// </summary>
public static class Maths
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    /// <summary>Tests the upper bound first; NaN becomes the upper bound.</summary>
    public static float Clamp(float value, float low, float high) => AtLeast(AtMost(value, high), low);
    public static int Clamp(int value, int low, int high) => Math.Max(Math.Min(value, high), low);
    public static float Clamp01(float value) => Clamp(value, 0, 1);

    /// <summary>NaN becomes <paramref name="low"/>.</summary>
    public static float AtLeast(float value, float low) => value > low ? value : low;

    /// <summary>NaN becomes <paramref name="high"/>.</summary>
    public static float AtMost(float value, float high) => value < high ? value : high;

    /// <summary>Halves are rounded to the even neighbour.</summary>
    public static int RoundToInt(float value) => (int)MathF.Round(value);
    public static int FloorToInt(float value) => (int)MathF.Floor(value);
    public static int CeilToInt(float value) => (int)MathF.Ceiling(value);

    /// <summary>-1, 0 or 1. Unlike the library's method, it accepts NaN, which gives 0.</summary>
    public static float Sign(float value) => value switch { > 0 => 1, < 0 => -1, _ => 0 };
    public static float Square(float value) => value * value;

    /// <summary>Limited to the ends; <see cref="float.Lerp"/> goes beyond them.</summary>
    public static float Lerp(float from, float to, float share) => from + (to - from) * Clamp01(share);

    /// <summary>The position of the value between the ends, from 0 to 1; 0 when they are equal.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : Clamp01((value - from) / (to - from));

    /// <summary>0 before the first edge, 1 after the second, an S between them.</summary>
    public static float SmoothStep(float edge0, float edge1, float value)
    {
        float share = InverseLerp(edge0, edge1, value);
        return share * share * (3 - 2 * share);
    }

    public static float MoveTowards(float from, float to, float maxStep) =>
        MathF.Abs(to - from) <= maxStep ? to : from + Sign(to - from) * maxStep;

    /// <summary>The value wrapped into [0, length).</summary>
    public static float Repeat(float value, float length)
    {
        float rest = value - MathF.Floor(value / length) * length;
        return rest < length ? AtLeast(rest, 0) : 0;
    }

    /// <summary>The shortest turn from one angle to the other, in (-180, 180].</summary>
    public static float DeltaAngle(float from, float to)
    {
        float turn = Repeat(to - from, 360);
        return turn > 180 ? turn - 360 : turn;
    }

    public static float LerpAngle(float from, float to, float share) => from + DeltaAngle(from, to) * Clamp01(share);

    public static float MoveTowardsAngle(float from, float to, float maxStep) => MoveTowards(from, from + DeltaAngle(from, to), maxStep);

    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    /// <summary>
    /// When approaching a target at a rate per second, the share of the remaining distance to cover in this frame, at any frame rate.
    /// </summary>
    public static float ApproachShare(float ratePerSecond, float deltaTime) => 1 - MathF.Exp(-ratePerSecond * deltaTime);

    /// <summary>Follows a target like a critically damped spring that takes about <paramref name="smoothTime"/> to arrive.</summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float deltaTime)
    {
        float frequency = 2 / AtLeast(smoothTime, 1e-4f);
        float decay = MathF.Exp(-frequency * deltaTime);
        float offset = current - target;
        float drift = (velocity + frequency * offset) * deltaTime;
        velocity = (velocity - frequency * drift) * decay;
        return target + (offset + drift) * decay;
    }

    /// <summary>Milliseconds from one 32-bit timestamp to another, also correct across the wrap.</summary>
    public static int TicksBetween(int earlier, int later) => unchecked(later - earlier);
}
