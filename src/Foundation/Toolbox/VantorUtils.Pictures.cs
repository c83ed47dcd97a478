using System.Buffers.Binary;
using Vantor.Drawing;

namespace Quill.Toolbox;

// Images drawn by a camera, read back from the graphics card.
public static partial class VantorUtils
{
    /// <summary>In 8-bit colours with alpha.</summary>
    [UnusedByGame]
    public static Texture ConvertToTexture2D(this RenderTarget renderTexture) => Graphics.Current.Commands.ReadBack(renderTexture);

    [UnusedByGame]
    public static byte[] EncodeToPNG(this RenderTarget renderTexture) => renderTexture.ConvertToTexture2D().EncodePng();

    [UnusedByGame]
    public static byte[] EncodeToJPG(this RenderTarget renderTexture) => renderTexture.ConvertToTexture2D().EncodeJpeg();

    /// <summary>Uncompressed. The format needs the bottom row first, as in textures, and blue before red.</summary>
    [UnusedByGame]
    public static byte[] EncodeToTGA(this RenderTarget renderTexture)
    {
        const int HeaderBytes = 18;
        const byte TrueColor = 2, BitsPerPixel = 32, AlphaBits = 8;

        byte[] file = [.. new byte[HeaderBytes], .. renderTexture.ConvertToTexture2D().Pixels];
        file[2] = TrueColor;
        file[16] = BitsPerPixel;
        file[17] = AlphaBits;
        BinaryPrimitives.WriteUInt16LittleEndian(file.AsSpan(12), (ushort)renderTexture.Width);
        BinaryPrimitives.WriteUInt16LittleEndian(file.AsSpan(14), (ushort)renderTexture.Height);
        for (var red = HeaderBytes; red < file.Length; red += 4)
            (file[red], file[red + 2]) = (file[red + 2], file[red]);
        return file;
    }
}
