using Vantor.Drawing.Outdoors;
using Vantor.Interface;

namespace Zeph.Crosshairs.OnWater;

/// <summary>A piece of a ring around a ship that fades outwards, with a line along each of its sides and one down its middle.</summary>
sealed class SectorView : IElement
{
    /// <summary>Metres; from a ship's deck a narrower line is lost in the distance.</summary>
    const float SideWidth = 0.5f, CenterWidth = 0.22f;

    /// <summary>What is a thin veil by day would lie on a dark sea like a carpet.</summary>
    const float FillShareByNight = 0.3f;

    readonly Ring _Fill;
    readonly Shape _Left, _Right, _Center;

    public SectorView(SeaMark mark, bool hasCenterLine = false)
    {
        RectTransform = mark.Box("sector");
        _Fill = this.Ring(0, 0, Color.White).With(ring => ring.Fade = 0.7f);
        _Left = Spoke();
        _Right = Spoke();
        _Center = Spoke().Shown(hasCenterLine);
    }

    public RectTransform RectTransform { get; }

    /// <summary>The middle and the width of the arc that runs clockwise from one bearing to the other.</summary>
    public static (float Middle, float Width) ArcBetween(float start, float finish)
    {
        float width = Maths.Repeat(finish - start, 360);
        return (start + width / 2, width);
    }

    /// <param name="angle">Degrees of its whole width; a negative one is none.</param>
    public void SetData(float innerRadius, float outerRadius, float angle)
    {
        angle = Maths.AtLeast(angle, 0);
        SeaMark.Span(_Fill, innerRadius, outerRadius);
        _Fill.From = -angle / 2;
        _Fill.Sweep = angle;
        Lay(_Left, -angle / 2, SideWidth);
        Lay(_Right, angle / 2, SideWidth);
        Lay(_Center, 0, CenterWidth);

        void Lay(Shape line, float bearing, float width)
        {
            var foot = Rotations.AngleAxis(bearing, Vectors.Up).Forward().XZ() * SeaMark.Units(innerRadius);
            line.Sized(SeaMark.Units(width), SeaMark.Units(outerRadius - innerRadius)).Turned(bearing);
            line.RectTransform.AnchoredPosition = foot;
        }
    }

    /// <summary>Lets the lines along the sides of a sector without an inner radius end where a shore does it.</summary>
    public void SetSides(float left, float right)
    {
        _Left.Sized(SeaMark.Units(SideWidth), SeaMark.Units(left));
        _Right.Sized(SeaMark.Units(SideWidth), SeaMark.Units(right));
    }

    /// <param name="color">Of its lines.</param>
    /// <param name="fill">The share of that opacity which the area has.</param>
    public void SetColor(Color color, float fill)
    {
        _Left.Color = _Right.Color = _Center.Color = color;
        _Fill.Color = color.WithAlpha(color.A * fill * Maths.Lerp(1, FillShareByNight, Seascape.Current?.Mood.NightLights ?? 0));
    }

    Shape Spoke() => this.Plate(Color.White).At(Anchor.Center, 0, 0, Anchor.Bottom);
}
