namespace Vantor;

public readonly record struct GradientKey(float Time, Color Color);

/// <summary>Colours blended along a line, unchanged outside the keys and white without any.</summary>
public sealed class Gradient(params IEnumerable<GradientKey> keys)
{
    readonly GradientKey[] _Keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<GradientKey> Keys => _Keys;

    /// <summary>The colours, evenly spaced from 0 to 1.</summary>
    public static Gradient Of(params Color[] colors) =>
        new(colors.Select((color, i) => new GradientKey((float)i / Math.Max(colors.Length - 1, 1), color)));

    public Color Evaluate(float time)
    {
        for (int i = 1; i < _Keys.Length; i++)
        {
            if (time < _Keys[i].Time)
                return Color.Lerp(_Keys[i - 1].Color, _Keys[i].Color, Maths.InverseLerp(_Keys[i - 1].Time, _Keys[i].Time, time));
        }

        return _Keys.Length > 0 ? _Keys[^1].Color : Color.White;
    }
}
