namespace Vantor;

/// <summary>A point of a curve with the slopes before and after it; an infinite slope makes a step.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A smooth function through keys, flat outside them and 0 without any.</summary>
public sealed class Curve(params IEnumerable<CurveKey> keys)
{
    readonly CurveKey[] _Keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<CurveKey> Keys => _Keys;
    public float EndTime => _Keys.Length > 0 ? _Keys[^1].Time : 0;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve EaseInOut() => new(new CurveKey(0, 0), new CurveKey(1, 1));

    /// <summary>From 0 to 1: fast from the start, and slower and slower towards the end.</summary>
    public static Curve EaseOut(float startSlope = 2) => new(new CurveKey(0, 0, OutTangent: startSlope), new CurveKey(1, 1));

    public static Curve Linear(float time0 = 0, float value0 = 0, float time1 = 1, float value1 = 1) =>
        Through((time0, value0), (time1, value1));

    /// <summary>Straight lines from point to point.</summary>
    public static Curve Through(params (float Time, float Value)[] points)
    {
        return new Curve(points.Select((point, i) => new CurveKey(point.Time, point.Value, Slope(i - 1), Slope(i))));

        float Slope(int i) => i >= 0 && i + 1 < points.Length && points[i + 1].Time > points[i].Time
            ? (points[i + 1].Value - points[i].Value) / (points[i + 1].Time - points[i].Time)
            : 0;
    }

    public float Evaluate(float time)
    {
        if (_Keys.Length == 0)
            return 0;
        if (!(time > _Keys[0].Time))
            return _Keys[0].Value;
        for (int i = 1; i < _Keys.Length; i++)
        {
            if (time < _Keys[i].Time)
                return Between(_Keys[i - 1], _Keys[i], time);
        }

        return _Keys[^1].Value;
    }

    static float Between(CurveKey from, CurveKey to, float time)
    {
        if (float.IsInfinity(from.OutTangent) || float.IsInfinity(to.InTangent))
            return from.Value;
        float span = to.Time - from.Time, t = (time - from.Time) / span, rest = 1 - t;
        return float.Lerp(from.Value, to.Value, t * t * (3 - 2 * t)) + span * t * rest * (from.OutTangent * rest - to.InTangent * t);
    }
}
