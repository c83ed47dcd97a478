using SkiaSharp;

namespace Vantor.Interface;

/// <summary>A filled figure of one colour that can be drawn at any size: a letter, an icon, a mark on the map.</summary>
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

    internal SKPath Path { get; }

    internal SKRect Bounds { get; }

    internal float UnitsPerSize { get; }

    /// <summary>Reads SVG path data on the icon grid; null when it is none.</summary>
    public static Outline? Parse(string pathData) =>
        SKPath.ParseSvgPathData(pathData) is { IsEmpty: false } path ? new Outline(path, IconGrid) : null;
}
