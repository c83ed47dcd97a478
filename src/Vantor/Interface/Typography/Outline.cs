using SkiaSharp;

namespace Vantor.Interface;

/// <summary>A filled shape of one colour that can be drawn at any size: a letter, an icon, a mark on the map.</summary>
public sealed class Outline
{
    /// <summary>Icons and marks are drawn on a square of this many units, y down.</summary>
    public const float IconGrid = 24;

    internal Outline(SKPath path, float unitsPerSize)
    {
        Path = path;
        UnitsPerSize = unitsPerSize;
        Bounds = path.Bounds;
    }

    /// <summary>The width of its grid divided by the height.</summary>
    public float AspectRatio { get; private init; } = 1;

    internal SKPath Path { get; }

    internal SKRect Bounds { get; }

    internal float UnitsPerSize { get; }

    /// <summary>Reads SVG path data on the icon grid; null if it is invalid.</summary>
    public static Outline? Parse(string pathData) =>
        SKPath.ParseSvgPathData(pathData) is { IsEmpty: false } path ? new Outline(path, IconGrid) : null;

    /// <summary>One line of bold letters, as high as the icon grid and as wide as it needs.</summary>
    public static Outline OfText(string text)
    {
        const float Size = 20, Baseline = 18, Margin = 2;
        using var typeface = SKTypeface.FromData(SKData.CreateCopy(InterFiles.Read(FontWeight.Bold)));
        using var font = new SKFont(typeface, Size);
        var path = font.GetTextPath(text, new SKPoint(Margin, Baseline));
        return new Outline(path, IconGrid) { AspectRatio = (path.Bounds.Right + Margin) / IconGrid };
    }

    /// <summary>How much of each cell the shape covers, row by row from the top, when its grid is divided into this many rows.</summary>
    public float[] Coverage(int columns, int rows)
    {
        using var bitmap = new SKBitmap(columns, rows, SKColorType.Alpha8, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true };
        using var path = new SKPath(Path);
        canvas.Clear();
        canvas.Scale(rows / UnitsPerSize);
        canvas.DrawPath(path, paint);
        byte[] cells = bitmap.Bytes;
        return [.. Enumerable.Range(0, columns * rows).Select(i => cells[i / columns * bitmap.RowBytes + i % columns] / 255f)];
    }
}
