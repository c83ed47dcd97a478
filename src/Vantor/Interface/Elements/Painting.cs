using SkiaSharp;
using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>
/// A picture that Skia paints and that is kept until it is marked dirty or resized: for things that seldom change, like a chart.
/// </summary>
public class Painting : Graphic
{
    const int MaxPixels = 4096;

    Texture? _Texture;

    /// <summary>Paints in units of the rectangle, whose size it is given; as always in Skia, y points down.</summary>
    public required Action<SKCanvas, Vector2> Painter { get; set => Change(ref field, value); }

    protected internal override Texture? Picture => _Texture;
    protected internal override bool KeepsSides => true;

    protected override void BuildMesh(UiMesh mesh)
    {
        var size = RectTransform.Size;
        int width = Maths.Clamp(Maths.RoundToInt(size.X * mesh.PixelsPerUnit), 1, MaxPixels);
        int height = Maths.Clamp(Maths.RoundToInt(size.Y * mesh.PixelsPerUnit), 1, MaxPixels);
        if (_Texture?.Width != width || _Texture.Height != height)
        {
            _Texture?.Dispose();
            _Texture = new Texture(width, height) { Name = Object.Name };
        }

        using var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(width / size.X, height / size.Y);
        Painter(canvas, size);
        _Texture.SetPixels(bitmap.GetPixelSpan());
        var whole = new Vector2(mesh.RoundToPixels(size.X), mesh.RoundToPixels(size.Y));
        mesh.AddRect(new Rect(RectTransform.Rect.Min, whole), Color, new Rect(0, 1, 1, -1));
    }

    protected override void OnDestroyed() => _Texture?.Dispose();
}
