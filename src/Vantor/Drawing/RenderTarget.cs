using Silk.NET.OpenGL;

namespace Vantor.Drawing;

/// <summary>A colour texture, a depth texture or both, to draw into. Its bottom row lies at v = 0.</summary>
public sealed class RenderTarget : GpuResource
{
    uint _Framebuffer;

    /// <param name="format">Of the colour; <see cref="TextureFormat.Depth"/> makes a target with depth alone.</param>
    public RenderTarget(int width, int height, TextureFormat format = TextureFormat.Rgba8, bool withDepth = false,
        TextureFilter filter = TextureFilter.Linear, TextureWrap wrap = TextureWrap.Clamp)
    {
        Texture = new Texture(width, height, format) { Filter = filter, Wrap = wrap };
        if (format == TextureFormat.Depth)
            Depth = Texture;
        else if (withDepth)
            Depth = new Texture(width, height, TextureFormat.Depth) { Filter = TextureFilter.Nearest };
    }

    /// <summary>What was drawn: the colour, or the depth of a target without colour.</summary>
    public Texture Texture { get; }
    public Texture? Depth { get; }
    public int Width => Texture.Width;
    public int Height => Texture.Height;

    /// <summary>
    /// Returns the card's name of the target, which is created if need be. That leaves it bound, so callers bind theirs afterwards.
    /// </summary>
    internal uint Upload(Gpu gpu)
    {
        if (!MoveTo(gpu))
            return _Framebuffer;

        var gl = gpu.Gl;
        const FramebufferTarget both = FramebufferTarget.Framebuffer;
        _Framebuffer = gl.GenFramebuffer();
        gpu.BindFramebuffer(both, _Framebuffer);
        if (Depth is not null)
            gl.FramebufferTexture2D(both, FramebufferAttachment.DepthAttachment, Depth.Target, Depth.Upload(gpu), 0);
        if (Texture != Depth)
            gl.FramebufferTexture2D(both, FramebufferAttachment.ColorAttachment0, Texture.Target, Texture.Upload(gpu), 0);
        else
        {
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }

        if (gl.CheckFramebufferStatus(both) is var status and not GLEnum.FramebufferComplete)
            Log.Once(LogLevel.Error, $"The graphics card cannot draw into '{Name}' ({Width} x {Height}, {Texture.Format}): {status}.");
        return _Framebuffer;
    }

    private protected override void Release(Gpu gpu) => gpu.Discard(GpuObject.Framebuffer, _Framebuffer);

    /// <summary>Frees the textures too, for an owner who knows that nothing else uses them.</summary>
    public void DisposeWhole()
    {
        Dispose();
        Texture.Dispose();
        Depth?.Dispose();
    }
}
