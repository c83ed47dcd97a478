/*
 * Decodes picture files into textures and encodes textures as PNG or JPEG. Both directions go
 * through Layout, which fixes four bytes per pixel with unpremultiplied alpha, and through
 * Flipped, since files start with the top row and textures with the bottom one. Flipping twice
 * restores the order, so one method serves both ways.
 */
using SkiaSharp;

namespace Vantor.Drawing;

/// <summary>Converts between picture files and 8-bit textures. Pictures are upright in their textures: the top row lies at v = 1.</summary>
public static class Pictures
{
    /// <exception cref="InvalidDataException">The bytes are no PNG, JPEG or WebP picture.</exception>
    public static Texture Decode(byte[] file, string name = "")
    {
        using var codec = SKCodec.Create(new MemoryStream(file)) ?? throw new InvalidDataException("this is not a picture");
        var info = Layout(codec.Info.Width, codec.Info.Height);
        // Any result but Success is refused, so a file that is cut short gives an exception and
        // not a partly filled texture.
        if (codec.GetPixels(info, out byte[] pixels) != SKCodecResult.Success)
            throw new InvalidDataException("the picture is damaged");
        return new Texture(info.Width, info.Height, pixels: Flipped(pixels, info.RowBytes)) { Name = name, Filter = TextureFilter.Mipmaps };
    }

    public static byte[] EncodePng(this Texture texture) => Encode(texture, SKEncodedImageFormat.Png);

    [UnusedByGame]
    public static byte[] EncodeJpeg(this Texture texture) => Encode(texture, SKEncodedImageFormat.Jpeg);

    static byte[] Encode(Texture texture, SKEncodedImageFormat format)
    {
        if (texture.Pixels.IsEmpty || texture.Format is not (TextureFormat.Rgba8 or TextureFormat.Srgba8))
            throw new ArgumentException($"Texture '{texture.Name}' holds no 8-bit colours to save; a target must be read back first.");
        var info = Layout(texture.Width, texture.Height);
        using var image = SKImage.FromPixelCopy(info, Flipped(texture.Pixels, info.RowBytes));
        // The quality of 92 matters for JPEG; PNG loses nothing.
        using var data = image.Encode(format, 92);
        return data.ToArray();
    }

    static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>
    /// Copies row by row from the front to the back: with three rows of 8 bytes, the row at 0 goes
    /// to 16, 8 stays at 8, and 16 goes to 0. The length must be a multiple of rowBytes, or the
    /// last Slice throws.
    /// </summary>
    static byte[] Flipped(ReadOnlySpan<byte> pixels, int rowBytes)
    {
        var flipped = new byte[pixels.Length];
        for (int start = 0; start < pixels.Length; start += rowBytes)
            pixels.Slice(start, rowBytes).CopyTo(flipped.AsSpan(pixels.Length - start - rowBytes));
        return flipped;
    }
}
