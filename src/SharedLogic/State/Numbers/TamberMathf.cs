/*
 * Collects static functions that keep no state and build on one another: angles go through Repeat
 * and DeltaAngle, blends through Clamp01, and floats become integers through ToInt. Sines, powers
 * and logarithms are computed in double and then rounded once to single. The order of operations
 * and the place of each cast decide the last bits, so even an algebraically equal rewrite can
 * change a result.
 */
using System.Buffers.Binary;

namespace TamberLib.State.Numbers;

/// <summary>Single-precision maths for rules that game and backend both run. Both must round at exactly the same steps.</summary>
public static class TamberMathf
{
    /// <summary>One unit in the last place above the single nearest to pi.</summary>
    public const float PI = 3.141593f;

    /// <summary>One unit in the last place below the single nearest to pi / 180.</summary>
    public const float Deg2Rad = 0.017453291f;

    public const float Rad2Deg = 57.29578f;
    public const float Infinity = float.PositiveInfinity;
    public const float NegativeInfinity = float.NegativeInfinity;
    public const float Epsilon = float.Epsilon;

    [UnusedByGame] public static float Sin(float f) => (float)Math.Sin(f);
    [UnusedByGame] public static float Cos(float f) => (float)Math.Cos(f);
    [UnusedByGame] public static float Tan(float f) => (float)Math.Tan(f);
    [UnusedByGame] public static float Asin(float f) => (float)Math.Asin(f);
    [UnusedByGame] public static float Acos(float f) => (float)Math.Acos(f);
    [UnusedByGame] public static float Atan(float f) => (float)Math.Atan(f);
    [UnusedByGame] public static float Atan2(float y, float x) => (float)Math.Atan2(y, x);
    [UnusedByGame] public static float Exp(float power) => (float)Math.Exp(power);
    [UnusedByGame] public static float Pow(float f, float p) => (float)Math.Pow(f, p);
    [UnusedByGame] public static float Log(float f) => (float)Math.Log(f);
    [UnusedByGame] public static float Log(float f, float p) => (float)(Math.Log(f) / Math.Log(p));
    [UnusedByGame] public static float Log10(float f) => (float)Math.Log10(f);
    [UnusedByGame] public static float Sqrt(float f) => MathF.Sqrt(f);

    [UnusedByGame] public static float Abs(float f) => MathF.Abs(f);

    /// <summary>The most negative number has no positive counterpart and is returned unchanged.</summary>
    public static int Abs(int value) => value >= 0 ? value : unchecked(-value);

    [UnusedByGame] public static float Sign(float f) => f >= 0 ? 1 : -1;

    [UnusedByGame] public static float Min(float a, float b) => a < b ? a : b;
    [UnusedByGame] public static int Min(int a, int b) => a < b ? a : b;
    /// <summary>
    /// An empty array gives 0. Comparisons with NaN are false, so {2, NaN} gives 2 while {NaN, 2}
    /// stays NaN; swapping the arguments of the inner Min would change that.
    /// </summary>
    [UnusedByGame] public static float Min(params float[] values) => values.DefaultIfEmpty().Aggregate((least, next) => Min(next, least));
    [UnusedByGame] public static int Min(params int[] values) => values.DefaultIfEmpty().Min();
    [UnusedByGame] public static float Max(float a, float b) => a > b ? a : b;
    [UnusedByGame] public static int Max(int a, int b) => a > b ? a : b;
    [UnusedByGame] public static long Max(long a, long b) => a > b ? a : b;
    [UnusedByGame] public static float Max(params float[] values) => values.DefaultIfEmpty().Aggregate((most, next) => Max(next, most));
    [UnusedByGame] public static int Max(params int[] values) => values.DefaultIfEmpty().Max();

    [UnusedByGame] public static float Ceil(float f) => MathF.Ceiling(f);
    [UnusedByGame] public static float Floor(float f) => MathF.Floor(f);

    /// <summary>A tie is rounded to the even neighbour, here and everywhere in this class.</summary>
    [UnusedByGame] public static float Round(float f) => MathF.Round(f);

    [UnusedByGame] public static int CeilToInt(float f) => ToInt(Ceil(f));
    [UnusedByGame] public static int FloorToInt(float f) => ToInt(Floor(f));
    [UnusedByGame] public static int RoundToInt(float f) => ToInt(Round(f));
    /// <summary>
    /// The cast from decimal throws an OverflowException when the result does not fit an int.
    /// </summary>
    [UnusedByGame] public static int CeilToInt(decimal d) => (int)Math.Ceiling(d);
    [UnusedByGame] public static int RoundToInt(decimal d) => (int)Math.Round(d);
    [UnusedByGame] public static int RoundToEven(decimal d) => RoundToInt(d);

    /// <summary>
    /// NaN passes through, because both comparisons are false and Min then returns its second
    /// argument. If min is above max, a value below min gives min and any other number gives max.
    /// </summary>
    [UnusedByGame] public static float Clamp(float value, float min, float max) => value < min ? min : Min(max, value);
    [UnusedByGame] public static int Clamp(int value, int min, int max) => value < min ? min : Min(value, max);
    [UnusedByGame] public static float Clamp01(float value) => Clamp(value, 0f, 1f);

    [UnusedByGame] public static float Lerp(float from, float to, float t) => (to - from) * Clamp01(t) + from;
    [UnusedByGame] public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Clamp01(t);
    /// <summary>
    /// Floor rounds towards negative infinity, so negative input wraps upwards: -30 with length 360
    /// gives -30 + 360 = 330. A length of 0 gives NaN.
    /// </summary>
    [UnusedByGame] public static float Repeat(float t, float length) => t - Floor(t / length) * length;
    [UnusedByGame] public static float PingPong(float t, float length) => length - Abs(Repeat(t, length + length) - length);

    [UnusedByGame] public static float DeltaAngle(float current, float target)
    {
        float delta = Repeat(target - current, 360);
        // Picks the shorter way round, above -180 and up to 180. From 350 to 10, -340 wraps to 20;
        // from 10 to 350, 340 becomes -20.
        return delta > 180 ? delta - 360 : delta;
    }

    /// <summary>
    /// Lands exactly on the target once it is within reach: from 9 towards 10 with a step of 3
    /// gives 10. A negative step moves away from the target.
    /// </summary>
    [UnusedByGame] public static float MoveTowards(float current, float target, float maxDelta) =>
        maxDelta >= Abs(target - current) ? target : current + Sign(target - current) * maxDelta;

    /// <summary>The result may differ from the target by whole turns.</summary>
    [UnusedByGame] public static float MoveTowardsAngle(float current, float target, float maxDelta) =>
        MoveTowards(current, current + DeltaAngle(current, target), maxDelta);

    [UnusedByGame] public static float SmoothStep(float from, float to, float t)
    {
        double share = Clamp01(t);
        // The cast rounds to single although the variable is a double; without it the last bits of
        // the result could differ.
        double eased = (float)(3 * share * share - 2 * share * share * share);
        return (float)(to * eased + (1 - eased) * from);
    }

    [UnusedByGame] public static float Gamma(float value, float absmax, float gamma)
    {
        float size = Abs(value);
        // Bends only sizes up to absmax and leaves larger ones as they are. For -5 with absmax 10
        // and gamma 2, 0.5 squared times 10 is 2.5, and the sign is put back to give -2.5.
        float bent = size > absmax ? size : Pow(size / absmax, gamma) * absmax;
        return value < 0 ? -bent : bent;
    }

    /// <summary>
    /// The tolerance is a millionth of the larger size. The floor of 8 * Epsilon lets 0 equal 0
    /// under the strict comparison. Two equal infinities give false, as their difference is NaN.
    /// </summary>
    [UnusedByGame] public static bool Approximately(float a, float b) => Abs(b - a) < Max(1e-6f * Max(Abs(a), Abs(b)), 8 * Epsilon);

    [UnusedByGame] public static float InverseLerp(float from, float to, float value)
    {
        if (from < to)
            return Clamp01((value - from) / (to - from));
        // A falling range is computed in double: from 10 to 0, the value 3 gives 1 - 3 / 10 = 0.7.
        // Equal ends give 0, which avoids dividing by zero.
        return from > to ? Clamp01((float)(1 - ((double)value - to) / ((double)from - to))) : 0;
    }

    /// <summary>Never negative.</summary>
    [UnusedByGame] public static long RandomToLong(Random r)
    {
        Span<byte> bytes = stackalloc byte[sizeof(long)];
        r.NextBytes(bytes);
        // The mask clears the sign bit, so -1 becomes long.MaxValue. The fixed byte order gives
        // the same number on every processor.
        return BinaryPrimitives.ReadInt64LittleEndian(bytes) & long.MaxValue;
    }

    /// <summary>
    /// Positive infinity gets a fixed result, because the language leaves open what an unchecked
    /// cast gives for values that do not fit an int.
    /// </summary>
    static int ToInt(float whole) => float.IsPositiveInfinity(whole) ? int.MinValue : (int)whole;
}
