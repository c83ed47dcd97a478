namespace Zeph.Crosshairs.Kinds;

/// <summary>The thin lines of a sight, each with a dark rim so that it stands out from sky and foam alike.</summary>
sealed class Hairs(IReadOnlyList<(Vector2 From, Vector2 To)> lines, float width) : Graphic
{
    const float RimWidth = 1.5f, UsualWidth = 2;

    static readonly Vector2[] _Quarters = [Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX, -Vector2.UnitY];

    protected override bool SnapsToPixels => false;

    public static Hairs Of(IElement parent, IEnumerable<(Vector2 From, Vector2 To)> lines, float width = UsualWidth) =>
        parent.Box("hairs").Add(new Hairs([.. lines], width));

    public static Hairs Dot(IElement parent) => Of(parent, [(Vector2.Zero, new Vector2(0.01f, 0))], width: 5);

    /// <summary>Four strokes that point at the middle.</summary>
    public static Hairs Spokes(IElement parent, float from, float to, float width = UsualWidth) =>
        Of(parent, _Quarters.Select(way => (way * from, way * to)), width);

    /// <summary>A line from the middle outwards with three ticks across it, for judging lead and height.</summary>
    public static IEnumerable<(Vector2 From, Vector2 To)> Scale(Vector2 way, float start, float step)
    {
        const int Ticks = 3;
        const float TickReach = 4, Overhang = 0.4f;

        yield return (way * start, way * (start + (Ticks + Overhang) * step));
        var across = new Vector2(way.Y, way.X) * TickReach;
        for (int tick = 1; tick <= Ticks; tick++)
        {
            var middle = way * (start + tick * step);
            yield return (middle - across, middle + across);
        }
    }

    protected override void BuildMesh(UiMesh mesh)
    {
        foreach (var (reach, opacity) in LineRim.Layers)
        {
            foreach (var (from, to) in lines)
                mesh.AddLine(from, to, width + 2 * reach * RimWidth, Palette.Abyss.WithAlpha(opacity * Color.A), roundEnds: true);
        }

        foreach (var (from, to) in lines)
            mesh.AddLine(from, to, width, Color, roundEnds: true);
    }
}
