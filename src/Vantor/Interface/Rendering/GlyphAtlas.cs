using SkiaSharp;
using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>The dark edge that keeps letters and icons legible over a bright picture.</summary>
public enum Rim
{
    None,

    /// <summary>Blurred, for everything drawn directly over the sea.</summary>
    Soft,

    /// <summary>A sharp outline, for coloured marks.</summary>
    Hard,
}

/// <summary>Where a glyph lies in the atlas, and where its picture is drawn, in pixels from the glyph's origin, y up.</summary>
readonly record struct AtlasEntry(Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax);

/// <summary>
/// One grey picture of all letters and icons in use. Skia paints each of them once for each size; afterwards it is only a quad.
/// </summary>
sealed class GlyphAtlas : IDisposable
{
    public const int Side = 2048;

    /// <summary>Letters can be placed at this many positions between two pixels.</summary>
    public const int Subpixels = 4;

    /// <summary>Larger glyphs are painted at this size and stretched.</summary>
    public const float MaxPixels = 384;

    readonly Dictionary<Key, AtlasEntry> _Entries = [];
    readonly List<(int Y, int Height, int Used)> _Shelves = [];

    public Texture Texture { get; } = new(Side, Side, TextureFormat.R8) { Name = "Letters and icons" };

    /// <summary>Goes up when a full atlas is cleared; entries of an earlier generation are void.</summary>
    public int Generation { get; private set; }

    /// <param name="lean">1 to lean to the right, -1 to the left.</param>
    public AtlasEntry Get(Outline outline, float pixels, int subpixel, int lean, Rim rim, float rimPixels)
    {
        var key = new Key(outline, RoundToQuarter(pixels), subpixel, lean, rim, rim == Rim.None ? 0 : RoundToQuarter(rimPixels));
        if (!_Entries.TryGetValue(key, out var entry))
        {
            entry = Paint(key);
            _Entries[key] = entry;
        }

        return entry;
    }

    public void Dispose() => Texture.Dispose();

    static float RoundToQuarter(float pixels) => MathF.Round(pixels * 4) / 4;

    AtlasEntry Paint(Key key)
    {
        float scale = key.Pixels / key.Outline.UnitsPerSize;
        float skew = -Metrics.Rake * scale * key.Lean;
        var toPixels = new SKMatrix(scale, skew, (float)key.Subpixel / Subpixels, 0, scale, 0, 0, 0, 1);
        float blur = key.Rim == Rim.Soft ? Math.Min(key.RimPixels * 1.3f, 2) : 0;
        float margin = 1 + key.RimPixels + blur * 2.5f;
        var bounds = SKRectI.Ceiling(SKRect.Inflate(toPixels.MapRect(key.Outline.Bounds), margin, margin), outwards: true);
        if (bounds.Width > Side || bounds.Height > Side)
            return default;

        using var path = new SKPath();
        key.Outline.Path.Transform(toPixels.PostConcat(SKMatrix.CreateTranslation(-bounds.Left, -bounds.Top)), path);
        using var softening = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = key.Rim == Rim.None ? SKPaintStyle.Fill : SKPaintStyle.StrokeAndFill,
            StrokeWidth = key.RimPixels * 2,
            StrokeJoin = SKStrokeJoin.Round,
            MaskFilter = softening,
        };
        using var bitmap = new SKBitmap(bounds.Width, bounds.Height, SKColorType.Alpha8, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.DrawPath(path, paint);

        var (x, y) = Allocate(bounds.Width, bounds.Height);
        Texture.SetPixels(x, y, bounds.Width, bounds.Height, bitmap.GetPixelSpan(), bitmap.RowBytes);
        return new AtlasEntry(
            new Vector2(bounds.Left, -bounds.Bottom), new Vector2(bounds.Right, -bounds.Top),
            new Vector2(x, y + bounds.Height) / Side, new Vector2(x + bounds.Width, y) / Side);
    }

    (int X, int Y) Allocate(int width, int height)
    {
        int shelfHeight = (height + 7) & ~7;
        for (int i = 0; i < _Shelves.Count; i++)
        {
            var shelf = _Shelves[i];
            if (shelf.Height != shelfHeight || shelf.Used + width > Side)
                continue;

            _Shelves[i] = shelf with { Used = shelf.Used + width };
            return (shelf.Used, shelf.Y);
        }

        int top = _Shelves.Count == 0 ? 0 : _Shelves[^1].Y + _Shelves[^1].Height;
        if (top + shelfHeight > Side)
        {
            Clear();
            top = 0;
        }

        _Shelves.Add((top, shelfHeight, width));
        return (0, top);
    }

    void Clear()
    {
        _Entries.Clear();
        _Shelves.Clear();
        Texture.SetPixels(new byte[Side * Side]);
        Generation++;
    }

    readonly record struct Key(Outline Outline, float Pixels, int Subpixel, int Lean, Rim Rim, float RimPixels);
}
