/*
 * Offers stateless maths on singles, in which the places of rounding are part of the result. Many
 * functions compute in double and round once at the end, while others work in single throughout,
 * so changing a cast or the order of operations can change the last bit. The angle functions work
 * in degrees and build on Repeat and DeltaAngle, and the conversions from float to int share
 * ToInt.
 */
using System.Buffers.Binary;

namespace TamberLib.State.Numbers;

/// <summary>Single-precision maths for rules that game and backend both run. Both must round at exactly the same steps.</summary>
[UnusedByGame]
public static class TamberMathf
{
    /// <summary>One unit in the last place above the single nearest to pi.</summary>
    public const float PI = 3.141593f;

    /// <summary>One unit in the last place below the single nearest to pi / 180.</summary>
    public const float Deg2Rad = 0.017453291f;

    public const float Rad2Deg = 57.29578f;
    public const float Infinity = float.PositiveInfinity;
    public const float NegativeInfinity = float.NegativeInfinity;
    /// <summary>
    /// The smallest positive single, about 1.4e-45, and not a rounding tolerance.
    /// </summary>
    public const float Epsilon = float.Epsilon;

    public static float Sin(float f) => (float)Math.Sin(f);
    public static float Cos(float f) => (float)Math.Cos(f);
    public static float Tan(float f) => (float)Math.Tan(f);
    public static float Asin(float f) => (float)Math.Asin(f);
    public static float Acos(float f) => (float)Math.Acos(f);
    public static float Atan(float f) => (float)Math.Atan(f);
    public static float Atan2(float y, float x) => (float)Math.Atan2(y, x);
    public static float Exp(float power) => (float)Math.Exp(power);
    public static float Pow(float f, float p) => (float)Math.Pow(f, p);
    public static float Log(float f) => (float)Math.Log(f);
    /// <summary>
    /// Both logarithms and their quotient stay in double, so only the final result is rounded to
    /// single.
    /// </summary>
    public static float Log(float f, float p) => (float)(Math.Log(f) / Math.Log(p));
    public static float Log10(float f) => (float)Math.Log10(f);
    public static float Sqrt(float f) => MathF.Sqrt(f);

    public static float Abs(float f) => MathF.Abs(f);

    /// <summary>The most negative number has no positive counterpart and is returned unchanged.</summary>
    public static int Abs(int value) => value >= 0 ? value : unchecked(-value);

    /// <summary>
    /// Zero counts as positive and gives 1.
    /// </summary>
    public static float Sign(float f) => f >= 0 ? 1 : -1;

    /// <summary>
    /// A comparison with NaN is false, so b is returned: Min(NaN, 1) is 1, but Min(1, NaN) is NaN.
    /// </summary>
    public static float Min(float a, float b) => a < b ? a : b;
    public static int Min(int a, int b) => a < b ? a : b;
    /// <summary>
    /// An empty array gives 0. The order of the arguments matters: a NaN after the first element is
    /// skipped, while a leading NaN stays to the end.
    /// </summary>
    public static float Min(params float[] values) => values.DefaultIfEmpty().Aggregate((least, next) => Min(next, least));
    public static int Min(params int[] values) => values.DefaultIfEmpty().Min();
    public static float Max(float a, float b) => a > b ? a : b;
    public static int Max(int a, int b) => a > b ? a : b;
    public static long Max(long a, long b) => a > b ? a : b;
    public static float Max(params float[] values) => values.DefaultIfEmpty().Aggregate((most, next) => Max(next, most));
    public static int Max(params int[] values) => values.DefaultIfEmpty().Max();

    public static float Ceil(float f) => MathF.Ceiling(f);
    public static float Floor(float f) => MathF.Floor(f);

    /// <summary>A tie is rounded to the even neighbour, here and everywhere in this class.</summary>
    public static float Round(float f) => MathF.Round(f);

    public static int CeilToInt(float f) => ToInt(Ceil(f));
    public static int FloorToInt(float f) => ToInt(Floor(f));
    public static int RoundToInt(float f) => ToInt(Round(f));
    /// <summary>
    /// Unlike the float versions, the decimal ones throw an OverflowException when the result does
    /// not fit an int.
    /// </summary>
    public static int CeilToInt(decimal d) => (int)Math.Ceiling(d);
    public static int RoundToInt(decimal d) => (int)Math.Round(d);
    public static int RoundToEven(decimal d) => RoundToInt(d);

    /// <summary>
    /// NaN passes through unchanged, because both comparisons are false.
    /// </summary>
    public static float Clamp(float value, float min, float max) => value < min ? min : Min(max, value);
    public static int Clamp(int value, int min, int max) => value < min ? min : Min(value, max);
    public static float Clamp01(float value) => Clamp(value, 0f, 1f);

    public static float Lerp(float from, float to, float t) => (to - from) * Clamp01(t) + from;
    /// <summary>
    /// Takes the shorter way round and does not wrap the result: halfway from 350 to 10 is 360.
    /// </summary>
    public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Clamp01(t);
    /// <summary>
    /// Floor, unlike a remainder, brings negative input into range too: Repeat(-30, 360) is 330.
    /// </summary>
    public static float Repeat(float t, float length) => t - Floor(t / length) * length;
    /// <summary>
    /// Rises to length and falls back: PingPong(5, 3) repeats 5 within 6, is 2 away from the peak
    /// at 3, and gives 1.
    /// </summary>
    public static float PingPong(float t, float length) => length - Abs(Repeat(t, length + length) - length);

    public static float DeltaAngle(float current, float target)
    {
        // From 10 to 350 this is 340, which becomes -20 below. Exactly 180 stays positive.
        float delta = Repeat(target - current, 360);
        return delta > 180 ? delta - 360 : delta;
    }

    /// <summary>
    /// The first test prevents overshooting. A negative maxDelta moves away from the target.
    /// </summary>
    public static float MoveTowards(float current, float target, float maxDelta) =>
        maxDelta >= Abs(target - current) ? target : current + Sign(target - current) * maxDelta;

    /// <summary>The result may differ from the target by whole turns.</summary>
    public static float MoveTowardsAngle(float current, float target, float maxDelta) =>
        MoveTowards(current, current + DeltaAngle(current, target), maxDelta);

    public static float SmoothStep(float from, float to, float t)
    {
        double share = Clamp01(t);
        // The cast rounds the eased share to single before the blend continues in double. A share
        // of 0.25 becomes 0.15625.
        double eased = (float)(3 * share * share - 2 * share * share * share);
        return (float)(to * eased + (1 - eased) * from);
    }

    public static float Gamma(float value, float absmax, float gamma)
    {
        float size = Abs(value);
        // Sizes above absmax stay as they are. Gamma(-2, 4, 2) squares 0.5, scales it to 1 and
        // returns -1.
        float bent = size > absmax ? size : Pow(size / absmax, gamma) * absmax;
        return value < 0 ? -bent : bent;
    }

    /// <summary>
    /// The tolerance is a millionth of the larger size. The tiny floor is needed because the
    /// comparison is strict: without it, 0 would not equal 0.
    /// </summary>
    public static bool Approximately(float a, float b) => Abs(b - a) < Max(1e-6f * Max(Abs(a), Abs(b)), 8 * Epsilon);

    public static float InverseLerp(float from, float to, float value)
    {
        if (from < to)
            return Clamp01((value - from) / (to - from));
        // Handles a descending range: from 10 to 0, the value 7 gives 0.3. Equal ends give 0
        // instead of a division by zero.
        return from > to ? Clamp01((float)(1 - ((double)value - to) / ((double)from - to))) : 0;
    }

    /// <summary>Never negative.</summary>
    public static long RandomToLong(Random r)
    {
        Span<byte> bytes = stackalloc byte[sizeof(long)];
        r.NextBytes(bytes);
        // Clearing the sign bit makes it non-negative, where negating would fail for
        // long.MinValue. The fixed byte order gives the same number on any machine.
        return BinaryPrimitives.ReadInt64LittleEndian(bytes) & long.MaxValue;
    }

    /// <summary>
    /// Pins down positive infinity, for which C# leaves the result of the cast unspecified.
    /// </summary>
    static int ToInt(float whole) => float.IsPositiveInfinity(whole) ? int.MinValue : (int)whole;
}
