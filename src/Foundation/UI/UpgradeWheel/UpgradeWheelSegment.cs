using Vantor.Interface;

namespace Zeph.UI.UpgradeWheel;

/// <summary>One share of an <see cref="UpgradeWheelWidget"/>: a band with a bright edge, and an icon if there is enough space.</summary>
public sealed class UpgradeWheelSegment
{
    const float FullTurn = 360, GapDegrees = 1.2f, MinDegrees = 0.6f;
    const float EdgeThickness = 7, IconSize = 36, DegreesForIcon = 15;

    readonly Ring _Band, _Depth, _Edge;
    readonly Icon? _Icon;
    readonly Color _Color;
    readonly float _IconRadius;
    float _Highlight;

    internal UpgradeWheelSegment(IElement rotor, float diameter, float thickness, Color color, string? icon)
    {
        _Color = color;
        _IconRadius = (diameter - thickness) / 2;
        _Band = rotor.Ring(diameter, thickness, color);
        _Depth = rotor.Ring(diameter, thickness, Palette.Abyss.WithAlpha(0.6f)).With(ring => ring.Fade = 1);
        _Edge = rotor.Ring(diameter, Math.Min(EdgeThickness, thickness), color);
        _Icon = icon is null ? null : rotor.Icon(icon, IconSize, Color.Lerp(color, Color.White, 0.7f));
    }

    /// <summary>The segment's share of the circle.</summary>
    public float Fraction { get; internal set; }

    /// <summary>In degrees.</summary>
    public float Angle => Fraction * FullTurn;

    /// <param name="from">The start of the band, clockwise from the top of the wheel.</param>
    /// <param name="turned">The wheel's own angle, which the icon compensates to stay upright.</param>
    internal void Draw(float from, float turned, bool isLit, float seconds)
    {
        _Highlight = isLit ? 1 : Motion.Chase(_Highlight, 0, seconds);
        float sweep = Fraction >= 1 ? FullTurn : Math.Max(Angle - GapDegrees, MinDegrees);
        foreach (var ring in (ReadOnlySpan<Ring>)[_Band, _Depth, _Edge])
        {
            ring.Shown(Fraction > 0).From = from + (Angle - sweep) / 2;
            ring.Sweep = sweep;
        }
        _Band.Color = Color.Lerp(Palette.Ink850, _Color, Maths.Lerp(0.6f, 1, _Highlight));
        _Edge.Color = Color.Lerp(_Color, Color.White, 0.6f * _Highlight);

        if (_Icon is null)
            return;
        var (sin, cos) = MathF.SinCos((from + Angle / 2) * Maths.ToRadians);
        _Icon.Shown(Angle >= DegreesForIcon).Turned(-turned).RectTransform.AnchoredPosition = new Vector2(sin, cos) * _IconRadius;
    }
}
