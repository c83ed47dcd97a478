using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Vantor.Drawing;

/// <summary>A picture for shaders, or a block of them when it has a depth. The first row of its pixels lies at v = 0.</summary>
public sealed class Texture : GpuResource
{
    readonly PixelLayout _Layout;
    byte[]? _Pixels;
    uint _Handle;
    int _MipLevelOnCard;
    (int First, int End) _ChangedRows;

    /// <param name="pixels">Taken over, not copied. Without them the texture is black until it is written or drawn into.</param>
    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba8, byte[]? pixels = null, int depth = 1)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(Math.Min(width, Math.Min(height, depth)), 1, "size");
        Width = width;
        Height = height;
        Depth = depth;
        Format = format;
        _Layout = PixelLayout.Of(format);
        if (pixels is not null && pixels.Length != ByteCount)
            throw new ArgumentException($"A {width} x {height} x {depth} {format} texture takes {ByteCount} bytes, not {pixels.Length}.");
        _Pixels = pixels;
    }

    public static Texture White { get; } = new(1, 1, pixels: [255, 255, 255, 255]) { Name = "White" };
    public static Texture Clear { get; } = new(1, 1, pixels: [0, 0, 0, 0]) { Name = "Clear" };
    internal static Texture WhiteBlock { get; } = new(1, 1, TextureFormat.R8, [255, 255], depth: 2);
    internal static Texture NoShadow { get; } =
        new(1, 1, TextureFormat.Depth, BitConverter.GetBytes(1f)) { Filter = TextureFilter.Compare };

    public int Width { get; }
    public int Height { get; }
    public int Depth { get; }
    public TextureFormat Format { get; }
    public TextureWrap Wrap { get; init; }
    public TextureFilter Filter { get; init; }

    /// <summary>The finest level that a texture with mipmaps shows, from its next use on; 0 is the full size.</summary>
    public int RequestedMipLevel { get; set => field = Math.Max(0, value); }

    /// <summary>The pixels as they were given or written; empty for a texture that is only drawn into.</summary>
    public ReadOnlySpan<byte> Pixels => _Pixels;

    internal TextureTarget Target => Depth > 1 ? TextureTarget.Texture3D : TextureTarget.Texture2D;
    int ByteCount => Width * Height * Depth * _Layout.Bytes;
    long CardBytes => (long)Width * Height * Depth * _Layout.CardBytes * (Filter == TextureFilter.Mipmaps ? 4 : 3) / 3;

    /// <summary>The bytes of an array of floats or vectors, for the formats that are filled from floats.</summary>
    public static byte[] Bytes<T>(T[] values) where T : unmanaged => MemoryMarshal.AsBytes(values.AsSpan()).ToArray();

    public void SetPixels(ReadOnlySpan<byte> pixels) => SetPixels(0, 0, Width, Height * Depth, pixels);

    /// <summary>Writes a rectangle, such as one entry of an atlas. Only the rows that changed are sent to the card.</summary>
    /// <param name="rowBytes">From one row of the source to the next; 0 when they follow without a gap.</param>
    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<byte> pixels, int rowBytes = 0)
    {
        if (x < 0 || y < 0 || x + width > Width || y + height > Height * Depth)
            throw new ArgumentException($"Texture '{Name}': {width} x {height} at ({x}, {y}) lies outside its {Width} x {Height}.");

        _Pixels ??= new byte[ByteCount];
        int length = width * _Layout.Bytes, stride = rowBytes > 0 ? rowBytes : length;
        for (int row = 0; row < height; row++)
            pixels.Slice(row * stride, length).CopyTo(_Pixels.AsSpan(((y + row) * Width + x) * _Layout.Bytes));
        _ChangedRows = _ChangedRows.End == 0
            ? (y, y + height)
            : (Math.Min(y, _ChangedRows.First), Math.Max(y + height, _ChangedRows.End));
    }

    /// <summary>Updates the card's copy and returns its name.</summary>
    internal unsafe uint Upload(Gpu gpu)
    {
        bool isNew = MoveTo(gpu);
        if (isNew)
            Create(gpu);
        if (_MipLevelOnCard != RequestedMipLevel)
            LimitMipLevel(gpu);
        if (!isNew && _ChangedRows.End == 0)
            return _Handle;

        var gl = gpu.Gl;
        gpu.BindForUpload(Target, _Handle);
        var (first, end) = _ChangedRows;
        _ChangedRows = default;
        fixed (byte* pixels = _Pixels)
        {
            var (stored, channels, type, bytes, _) = _Layout;
            if (Depth > 1)
                gl.TexImage3D(Target, 0, stored, (uint)Width, (uint)Height, (uint)Depth, 0, channels, type, pixels);
            else if (isNew)
                gl.TexImage2D(Target, 0, stored, (uint)Width, (uint)Height, 0, channels, type, pixels);
            else
                gl.TexSubImage2D(Target, 0, 0, first, (uint)Width, (uint)(end - first), channels, type, pixels + first * Width * bytes);
        }

        if (_Pixels is null && Depth == 1 && Format != TextureFormat.Depth)
            gpu.Blank(_Handle);
        if (Filter == TextureFilter.Mipmaps)
            gl.GenerateMipmap(Target);
        return _Handle;
    }

    private protected override void Release(Gpu gpu) => gpu.Discard(GpuObject.Texture, _Handle, CardBytes);

    void LimitMipLevel(Gpu gpu)
    {
        _MipLevelOnCard = RequestedMipLevel;
        gpu.BindForUpload(Target, _Handle);
        gpu.Gl.TexParameter(Target, TextureParameterName.TextureMinLod, (float)_MipLevelOnCard);
    }

    void Create(Gpu gpu)
    {
        _Handle = gpu.Gl.GenTexture();
        _MipLevelOnCard = 0;
        gpu.TextureBytes += CardBytes;
        gpu.BindForUpload(Target, _Handle);

        var across = Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge;
        var smooth = Filter == TextureFilter.Nearest ? GLEnum.Nearest : GLEnum.Linear;
        Set(TextureParameterName.TextureWrapS, Wrap == TextureWrap.Clamp ? GLEnum.ClampToEdge : GLEnum.Repeat);
        Set(TextureParameterName.TextureWrapT, across);
        Set(TextureParameterName.TextureWrapR, across);
        Set(TextureParameterName.TextureMagFilter, smooth);
        Set(TextureParameterName.TextureMinFilter, Filter == TextureFilter.Mipmaps ? GLEnum.LinearMipmapLinear : smooth);
        if (Filter == TextureFilter.Compare)
            Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);

        void Set(TextureParameterName name, GLEnum value) => gpu.Gl.TexParameter(Target, name, (int)value);
    }
}
