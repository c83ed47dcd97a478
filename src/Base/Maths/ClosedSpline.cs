namespace Vantor;

/// <summary>A smooth closed curve through some points. Equal fractions of it have equal lengths.</summary>
public sealed class ClosedSpline
{
    const int StepsBetweenKnots = 32;

    readonly Vector3[] _Knots;

    /// <summary>The length up to each step; the last one is the length of the whole curve.</summary>
    readonly float[] _Lengths;

    public ClosedSpline(IEnumerable<Vector3> knots)
    {
        _Knots = [.. knots];
        ArgumentOutOfRangeException.ThrowIfLessThan(_Knots.Length, 3, nameof(knots));
        _Lengths = new float[_Knots.Length * StepsBetweenKnots + 1];
        for (int step = 1; step < _Lengths.Length; step++)
            _Lengths[step] = _Lengths[step - 1] + Vector3.Distance(AtStep(step - 1), AtStep(step));
    }

    public float Length => _Lengths[^1];

    /// <summary>0 and 1 are the first point; values beyond them go round again.</summary>
    public Vector3 PositionAt(float fraction)
    {
        float length = (fraction - MathF.Floor(fraction)) * Length;
        int step = Array.BinarySearch(_Lengths, length);
        if (step >= 0)
            return AtStep(step);

        step = ~step - 1;
        return AtStep(step + (length - _Lengths[step]) / (_Lengths[step + 1] - _Lengths[step]));
    }

    Vector3 AtStep(float step)
    {
        int knot = (int)(step / StepsBetweenKnots);
        float t = step / StepsBetweenKnots - knot;
        Vector3 from = Knot(knot), to = Knot(knot + 1);
        Vector3 leaving = (to - Knot(knot - 1)) / 2, arriving = (Knot(knot + 2) - from) / 2;
        var way = to - from;
        return from + t * (leaving + t * (3 * way - 2 * leaving - arriving + t * (leaving + arriving - 2 * way)));
    }

    Vector3 Knot(int index) => _Knots[(index + _Knots.Length) % _Knots.Length];
}
