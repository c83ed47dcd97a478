using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantor;

/// <summary>A picture of the window: four bytes a pixel (red, green, blue, opacity), top row first.</summary>
public sealed record Screenshot(int Width, int Height, byte[] Pixels)
{
    /// <summary>Whether almost all pixels have the same colour.</summary>
    public bool IsBlank
    {
        get
        {
            uint[] colours = MemoryMarshal.Cast<byte, uint>(Pixels).ToArray();
            return colours.CountBy(colour => colour).Max(count => count.Value) > 0.98 * colours.Length;
        }
    }

    /// <summary>Saves the picture as JPEG if the file's name says so, and as PNG otherwise.</summary>
    public void Save(string file)
    {
        using var image = SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), Pixels);
        var format = Path.GetExtension(file) is ".jpg" or ".jpeg" ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png;
        using var data = image.Encode(format, 92);
        try
        {
            SafeFile.Write(file, data.SaveTo);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new PlainException($"The picture cannot be saved as {file}: choose a place where files can be written.", exception);
        }
    }
}
