using Silk.NET.OpenGL;

namespace Vantor.Drawing;

/// <summary>What a pixel holds. Half-float formats are filled from floats; Srgba8 turns linear when a shader reads it.</summary>
public enum TextureFormat { Rgba8, Srgba8, R8, Rg8, RHalf, RgHalf, RgbaHalf, RFloat, RgbaFloat, Depth }

public enum TextureWrap { Clamp, Repeat, RepeatX }

public enum TextureFilter
{
    Linear,
    Nearest,

    /// <summary>Linear, with smaller copies made on upload.</summary>
    Mipmaps,

    /// <summary>For depth: a shader reads how much of a pixel lies behind a given depth.</summary>
    Compare,
}

/// <summary>A format in GL's terms, with the bytes that a pixel takes in our arrays and on the card.</summary>
readonly record struct PixelLayout(InternalFormat Stored, PixelFormat Channels, PixelType Type, int Bytes, int CardBytes)
{
    public static PixelLayout Of(TextureFormat format) => format switch
    {
        TextureFormat.Rgba8 => new(InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte, 4, 4),
        TextureFormat.Srgba8 => new(InternalFormat.Srgb8Alpha8, PixelFormat.Rgba, PixelType.UnsignedByte, 4, 4),
        TextureFormat.R8 => new(InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte, 1, 1),
        TextureFormat.Rg8 => new(InternalFormat.RG8, PixelFormat.RG, PixelType.UnsignedByte, 2, 2),
        TextureFormat.RHalf => new(InternalFormat.R16f, PixelFormat.Red, PixelType.Float, 4, 2),
        TextureFormat.RgHalf => new(InternalFormat.RG16f, PixelFormat.RG, PixelType.Float, 8, 4),
        TextureFormat.RgbaHalf => new(InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.Float, 16, 8),
        TextureFormat.RFloat => new(InternalFormat.R32f, PixelFormat.Red, PixelType.Float, 4, 4),
        TextureFormat.RgbaFloat => new(InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float, 16, 16),
        _ => new(InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.Float, 4, 4),
    };
}
