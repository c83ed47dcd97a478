using System.Runtime.InteropServices;
using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>The quads of some canvases in order. Only a change of mask, picture or material starts another draw call.</summary>
sealed class DrawList(GlyphAtlas atlas) : IDisposable
{
    /// <summary>How far shadows, rims and spilling text may reach out of their rectangle.</summary>
    const float Overhang = 200;

    static readonly ShaderId _MaskId = "_Mask", _MaskEdgeId = "_MaskEdge", _InWorldId = "_InWorld";
    static readonly ShaderId _AtlasId = "_Atlas", _PictureId = "_Picture";

    readonly List<Batch> _Batches = [];
    readonly ShaderValues _Values = new();
    Material? _Standard;

    public QuadBuffer Quads { get; } = new();

    public int BatchCount => _Batches.Count;

    /// <param name="pixelsPerUnit">How finely a canvas in the world is painted; null on the screen, whose units are pixels.</param>
    public void Build(ReadOnlySpan<Canvas> canvases, float? pixelsPerUnit = null)
    {
        // If the atlas fills up on the way, the quads gathered before point at glyphs that are gone.
        int generation = atlas.Generation;
        Gather(canvases, pixelsPerUnit);
        if (generation != atlas.Generation)
            Gather(canvases, pixelsPerUnit);
    }

    /// <param name="place">From the canvases' units to the world, or else to the screen's -1 to 1.</param>
    public void Draw(CommandList commands, in Matrix4x4 place, bool inWorld, DepthMode depth = DepthMode.Off)
    {
        _Standard ??= new Material("Interface");
        _Standard.State = new RasterState(CullMode.Off, BlendMode.Premultiplied, depth, inWorld ? -2 : 0);
        _Values.Set(_AtlasId, atlas.Texture);
        _Values.Set(_InWorldId, inWorld ? 1 : 0);
        foreach (var batch in _Batches)
        {
            var (area, radius, softness) = batch.Clip;
            _Values.Set(_MaskId, new Vector4(area.Center, area.Width / 2, area.Height / 2));
            _Values.Set(_MaskEdgeId, new Vector3(radius, softness.X, softness.Y));
            _Values.Set(_PictureId, batch.Picture);
            if (commands.Prepare(batch.Material ?? _Standard, 0, place, _Values, batch.Count * 2))
                Quads.Draw(commands.Gpu!, batch.First, batch.Count);
        }
    }

    public void Dispose() => Quads.Dispose();

    void Gather(ReadOnlySpan<Canvas> canvases, float? pixelsPerUnit)
    {
        Quads.Clear();
        _Batches.Clear();
        foreach (var canvas in canvases)
        {
            float unscaled = pixelsPerUnit ?? canvas.ScaleFactor;
            foreach (ref readonly var placed in CollectionsMarshal.AsSpan(canvas.Placed))
            {
                if (placed.Opacity > 0 && placed.Rect.Graphic is { } graphic && !IsMaskedOut(placed))
                    Add(graphic, placed, pixelsPerUnit, unscaled);
            }
        }
    }

    static bool IsMaskedOut(in Placed placed) =>
        placed.Clip != Clip.None && !placed.Clip.Area.Overlaps(Placed.Around(placed.Rect.Rect.Grown(Overhang), placed.Matrix));

    void Add(Graphic graphic, in Placed placed, float? pixelsPerUnit, float unscaled)
    {
        var matrix = placed.Matrix;
        float scale = MathF.Sqrt(Math.Max(matrix.X.LengthSquared(), matrix.Y.LengthSquared()));
        if (!(scale > 0))
            return;

        var source = graphic.MeshAt(scale * (pixelsPerUnit ?? 1), unscaled, placed.IsMirrored, atlas).Vertices;
        if (source.IsEmpty)
            return;

        if (placed.IsMirrored && graphic.KeepsSides)
            matrix = Matrix4x4.CreateScale(-1, 1, 1, new Vector3(placed.Rect.Rect.Center, 0)) * matrix;

        if (pixelsPerUnit is null && graphic.SnapsToPixels && matrix is { M12: 0, M21: 0 })
        {
            var corner = Vector2.Transform(placed.Rect.Rect.Min, matrix);
            matrix.Translation += new Vector3(Placed.WholePixel(corner) - corner, 0);
        }

        var picture = graphic.Picture;
        Extend(graphic.Material, picture, placed.Clip, source.Length / 4);
        foreach (ref var vertex in Quads.Append(source))
        {
            vertex.Position = Vector3.Transform(vertex.Position, matrix);
            vertex.Opacity = placed.Opacity;
            if (picture is not null && vertex.Form.X == (float)Paint.Flat)
                vertex.Form = new Vector4((float)Paint.Picture, picture.Format == TextureFormat.Rgba8 ? 0 : 1, 0, 0);
        }
    }

    void Extend(Material? material, Texture? picture, in Clip clip, int quads)
    {
        if (_Batches is [.., var last] && last.Material == material && last.Clip == clip
            && (picture is null || last.Picture is null || last.Picture == picture))
            _Batches[^1] = last with { Picture = picture ?? last.Picture, Count = last.Count + quads };
        else
            _Batches.Add(new Batch(material, picture, clip, Quads.QuadCount, quads));
    }

    readonly record struct Batch(Material? Material, Texture? Picture, Clip Clip, int First, int Count);
}
