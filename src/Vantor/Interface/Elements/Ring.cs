namespace Vantor.Interface;

/// <summary>A ring or a part of one, as large as fits into its rectangle. Angles are in degrees, clockwise from the top.</summary>
public class Ring : Graphic, IFillable
{
    /// <summary>Holes of a greater radius get no quad: without a graphics card every pixel costs time, even a transparent one.</summary>
    const float LargeHolePixels = 100;

    /// <summary>A thickness of at least the radius makes a sector.</summary>
    public float Thickness { get; set => Change(ref field, value); } = 4;

    public float From { get; set => Change(ref field, value); }

    /// <summary>The angle of the full ring; negative runs counter-clockwise.</summary>
    public float Sweep { get; set => Change(ref field, value); } = 360;

    public float Fill { get; set => Change(ref field, Maths.Clamp01(value)); } = 1;

    /// <summary>The colour of the whole sweep, behind the filled part.</summary>
    public Color TrackColor { get; set => Change(ref field, value); }

    /// <summary>Splits the sweep into this many pieces or dashes.</summary>
    public int Pieces { get; set => Change(ref field, value); }

    /// <summary>The share of each piece that stays empty.</summary>
    public float Gap { get; set => Change(ref field, value); } = 0.1f;

    public bool RoundEnds { get; set => Change(ref field, value); }

    /// <summary>The share of opacity that is lost from the inner to the outer edge.</summary>
    public float Fade { get; set => Change(ref field, value); }

    /// <summary>Width of a dark outline, for rings drawn directly over the sea.</summary>
    public float RimWidth { get; set => Change(ref field, value); }

    protected internal override bool SnapsToPixels => false;

    protected override void BuildMesh(UiMesh mesh)
    {
        if (RimWidth > 0)
        {
            foreach (var (reach, opacity) in LineRim.Layers)
                AddArc(mesh, TrackColor.A > 0 ? 1 : Fill, Palette.Abyss.WithAlpha(opacity), reach * RimWidth);
        }

        AddArc(mesh, 1, TrackColor, 0);
        AddArc(mesh, Fill, Color, 0);
    }

    void AddArc(UiMesh mesh, float fill, Color color, float grown)
    {
        var rect = RectTransform.Rect;
        float outer = Math.Min(rect.Width, rect.Height) / 2;
        if (fill <= 0 || color.A <= 0 || outer <= 0)
            return;

        float half = Math.Min(Thickness, outer) / 2;
        float sweep = Sweep * Maths.ToRadians;
        var arc = new UiVertex(default, color)
        {
            Form = new Vector4((float)Paint.Arc, outer - half, half + grown, RoundEnds ? 1 : 0),
            Edge = new Vector4(From * Maths.ToRadians, sweep * fill, Pieces > 0 ? MathF.Abs(sweep) / Pieces : 0, Gap),
            Trim = new Vector3(Fade, 0, 0),
        };
        float margin = grown + 2 / mesh.PixelsPerUnit, hole = outer - 2 * half - margin;
        if (hole * mesh.PixelsPerUnit > LargeHolePixels)
            mesh.AddBand(rect.Center, hole, outer + margin, arc);
        else
            mesh.AddAround(rect.Center, new Vector2(outer + margin), arc);
    }
}
