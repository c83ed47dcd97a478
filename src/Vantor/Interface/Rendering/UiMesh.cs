using System.Runtime.InteropServices;

namespace Vantor.Interface;

/// <summary>Changes the vertices of the graphic on the same object each time they are built.</summary>
public interface IMeshEffect
{
    void Modify(UiMesh mesh);
}

/// <summary>The quads of one graphic: four vertices each, bottom left, top left, top right, bottom right.</summary>
public sealed class UiMesh
{
    const float SoftRimOpacity = 0.9f;
    const float HardRimOpacity = 0.75f;

    readonly List<UiVertex> _Vertices = [];

    public Span<UiVertex> Vertices => CollectionsMarshal.AsSpan(_Vertices);

    /// <summary>How many pixels of the screen one unit of the rectangle covers.</summary>
    public float PixelsPerUnit { get; private set; } = 1;

    internal GlyphAtlas Atlas { get; private set; } = null!;

    public void AddQuad(in UiVertex a, in UiVertex b, in UiVertex c, in UiVertex d)
    {
        _Vertices.Add(a);
        _Vertices.Add(b);
        _Vertices.Add(c);
        _Vertices.Add(d);
    }

    public void AddTriangle(in UiVertex a, in UiVertex b, in UiVertex c) => AddQuad(a, b, c, c);

    public void AddRect(Rect place, Color color) => AddRect(place, color, new Rect(0, 0, 1, 1));

    public void AddRect(Rect place, Color color, Rect uv) => Add(place, uv, new UiVertex(default, color));

    /// <summary>A straight line with smooth edges.</summary>
    public void AddLine(Vector2 from, Vector2 to, float width, Color color, bool roundEnds = false)
    {
        var along = (to - from).Normalized();
        var across = new Vector2(-along.Y, along.X);
        var half = new Vector2(Vector2.Distance(from, to) + (roundEnds ? width : 0), width) / 2;
        var reach = half + new Vector2(1 / PixelsPerUnit);
        var line = new UiVertex(default, color)
        {
            Form = new Vector4((float)Paint.Plate, half.X, half.Y, roundEnds ? half.Y : 0),
            Trim = new Vector3(0, float.MaxValue, 0),
        };
        foreach (ref var corner in Add(default, Rect.FromCorners(-reach, reach), line))
            corner.Position = new Vector3((from + to) / 2 + along * corner.Uv0.X + across * corner.Uv0.Y, 0);
    }

    /// <summary>An icon around its centre.</summary>
    public void AddIcon(Outline icon, Vector2 center, float size, Color color, Rim rim = Rim.None)
    {
        var origin = center + new Vector2(-size, size) / 2;
        if (rim != Rim.None)
            AddGlyph(icon, origin, size, color, rim: rim, rimWidth: rim == Rim.Soft ? 0.8f : 1.5f);
        AddGlyph(icon, origin, size, color);
    }

    internal void Begin(GlyphAtlas atlas, float pixelsPerUnit)
    {
        _Vertices.Clear();
        Atlas = atlas;
        PixelsPerUnit = pixelsPerUnit;
    }

    /// <summary>A letter or icon from the atlas, or its rim, which takes only the opacity of the colour.</summary>
    internal void AddGlyph(
        Outline outline, Vector2 origin, float size, Color color, int subpixel = 0, int lean = 0, Rim rim = Rim.None,
        float rimWidth = 0)
    {
        if (outline.Bounds.IsEmpty || size <= 0 || color.A <= 0)
            return;

        float density = Math.Min(PixelsPerUnit, GlyphAtlas.MaxPixels / size);
        var entry = Atlas.Get(outline, size * density, subpixel, lean, rim, rimWidth * density);
        if (rim != Rim.None)
            color = Palette.Abyss.WithAlpha(color.A * (rim == Rim.Soft ? SoftRimOpacity : HardRimOpacity));
        if (rim == Rim.Soft)
            origin.Y -= 0.8f;

        var glyph = new UiVertex(default, color) { Form = new Vector4((float)Paint.Atlas, 0, 0, 0) };
        var place = Rect.FromCorners(origin + entry.Min / density, origin + entry.Max / density);
        Add(place, Rect.FromCorners(entry.UvMin, entry.UvMax), glyph);
    }

    /// <summary>A quad that the shader fills by distance from its centre; its first texture coordinates are that offset.</summary>
    internal Span<UiVertex> AddAround(Vector2 center, Vector2 reach, in UiVertex model) =>
        Add(Rect.FromCorners(center - reach, center + reach), Rect.FromCorners(-reach, reach), model);

    /// <summary>A ring of quads like that of <see cref="AddAround"/>, which cover little more than the area between two radii.</summary>
    internal void AddBand(Vector2 center, float inner, float outer, UiVertex model)
    {
        const int Sides = 16;
        float corners = outer / MathF.Cos(MathF.PI / Sides);
        for (int side = 0; side < Sides; side++)
            AddQuad(At(side, inner), At(side, corners), At(side + 1, corners), At(side + 1, inner));

        UiVertex At(int corner, float radius)
        {
            var (sin, cos) = MathF.SinCos(corner % Sides * MathF.Tau / Sides);
            var offset = new Vector2(sin, cos) * radius;
            return model with { Position = new Vector3(center + offset, 0), Uv0 = offset };
        }
    }

    /// <summary>Rounds a length to whole pixels.</summary>
    internal float RoundToPixels(float length) => MathF.Round(length * PixelsPerUnit) / PixelsPerUnit;

    internal Span<UiVertex> Add(Rect place, Rect uv, in UiVertex model)
    {
        AddQuad(model, model, model, model);
        var quad = Vertices[^4..];
        for (int i = 0; i < 4; i++)
        {
            var corner = new Vector2(i >> 1, i is 1 or 2 ? 1 : 0);
            quad[i].Position = new Vector3(place.Min + place.Size * corner, 0);
            quad[i].Uv0 = uv.Min + uv.Size * corner;
        }

        return quad;
    }
}
