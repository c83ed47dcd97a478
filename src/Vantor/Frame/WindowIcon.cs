using Raylib_cs;
using SkiaSharp;
using Vantor.Interface;

namespace Vantor;

/// <summary>Paints the window's icon for the desktop: one of the interface's icons on a bright plate.</summary>
public static class WindowIcon
{
    const int Side = 64;
    const float Corner = 12, Margin = 9;

    public static unsafe void Set(string icon)
    {
        using var bitmap = new SKBitmap(Side, Side, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, ColorF = Of(Palette.Signal) };
        canvas.Clear();
        canvas.DrawRoundRect(0, 0, Side, Side, Corner, Corner, paint);
        canvas.Translate(Margin, Margin);
        canvas.Scale((Side - 2 * Margin) / Outline.IconGrid);
        paint.ColorF = Of(Palette.OnSignal);
        canvas.DrawPath(Icons.Get(icon).Path, paint);
        Raylib.SetWindowIcon(new Raylib_cs.Image
        {
            Data = (void*)bitmap.GetPixels(), Width = Side, Height = Side, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
        });
    }

    static SKColorF Of(Color color) => new(color.R, color.G, color.B);
}
