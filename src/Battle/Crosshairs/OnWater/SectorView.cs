namespace Zeph.Crosshairs.OnWater;

/// <summary>A piece of a ring around a ship that fades outwards, with a line along each of its sides and one down its middle.</summary>
sealed class SectorView : Widget
{
    /// <summary>Metres; from a ship's deck a narrower line is lost in the distance.</summary>
    const float SideWidth = 0.5f, CenterWidth = 0.22f;

    readonly Ring _Fill;
    readonly Shape _Left, _Right, _Center;

    public SectorView(SeaMark mark, bool hasCenterLine = false)
    {
        mark.Box("sector").Add(this);
        _Fill = this.Ring(0, 0, Color.White).With(ring => ring.Fade = 0.7f);
        _Left = Spoke();
        _Right = Spoke();
        _Center = Spoke().Shown(hasCenterLine);
    }

    /// <summary>The middle and the width of the arc that runs clockwise from one bearing to the other.</summary>
    public static (float Middle, float Width) ArcBetween(float start, float finish)
    {
        float width = Maths.Repeat(finish - start, 360);
        return (start + width / 2, width);
    }

    /// <param name="angle">The whole width in degrees; negative values count as 0.</param>
    public void SetData(float innerRadius, float outerRadius, float angle)
    {
        angle = Maths.AtLeast(angle, 0);
        SeaMark.SetRadii(_Fill, innerRadius, outerRadius);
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

    /// <summary>Shortens the side lines, for instance to where they meet a shore. Only for a sector without an inner radius.</summary>
    public void SetSides(float left, float right)
    {
        _Left.Sized(SeaMark.Units(SideWidth), SeaMark.Units(left));
        _Right.Sized(SeaMark.Units(SideWidth), SeaMark.Units(right));
    }

    /// <param name="color">The colour of the lines.</param>
    /// <param name="fill">The opacity of the area, as a share of that of the lines.</param>
    public void SetColor(Color color, float fill)
    {
        _Left.Color = color;
        _Right.Color = color;
        _Center.Color = color;
        _Fill.Color = color.WithAlpha(color.A * fill);
    }

    Shape Spoke() => this.Plate(Color.White).At(Anchor.Center, 0, 0, Anchor.Bottom);
}
