using Silk.NET.OpenGL;

namespace Vantor.Drawing;

/// <summary>
/// The commands that passes give the graphics card. Each uses the values at the time of the call, so meshes and materials may change
/// between two draws. A missing mesh or material draws nothing. Without a window the commands are only counted.
/// </summary>
public sealed unsafe class CommandList
{
    /// <summary>Instances are read as "layout(location = 8) in vec4 ..." and the up to seven locations after it.</summary>
    const uint FirstInstanceLocation = 8;

    static readonly ShaderId _Source = "_Source", _SourceTexel = "_SourceTexel";

    readonly ShaderValues _BlitValues = new();
    readonly HashSet<string> _Keywords = [];
    (int Width, int Height) _Window = (1, 1);

    internal DrawCounters Counters;

    /// <summary>Values that every shader can read.</summary>
    public ShaderValues Globals { get; } = new();

    /// <summary>What is being drawn into; null is the window.</summary>
    public RenderTarget? Target { get; private set; }
    public int Width => Target?.Width ?? _Window.Width;
    public int Height => Target?.Height ?? _Window.Height;

    /// <summary>Set while the view matrix contains a mirror, which reverses the winding of all triangles.</summary>
    public bool Mirrored { get; set; }

    internal Gpu? Gpu { get; private set; }

    /// <summary>Switches a keyword for every material.</summary>
    public void SetKeyword(string keyword, bool on)
    {
        if (on)
            _Keywords.Add(keyword);
        else
            _Keywords.Remove(keyword);
    }

    /// <summary>Draws into the whole of a target from now on; null is the window.</summary>
    public void SetTarget(RenderTarget? target)
    {
        Target = target;
        if (Gpu is null)
            return;
        Gpu.BindFramebuffer(FramebufferTarget.Framebuffer, target?.Upload(Gpu) ?? 0);
        Gpu.Gl.Viewport(0, 0, (uint)Width, (uint)Height);
        NoScissor();
    }

    /// <summary>Keeps drawing inside a rectangle of pixels, counted from the bottom left, until the target changes.</summary>
    public void Scissor(int x, int y, int width, int height)
    {
        Gpu?.Switch(EnableCap.ScissorTest, true);
        Gpu?.Gl.Scissor(x, y, (uint)Math.Max(0, width), (uint)Math.Max(0, height));
    }

    public void NoScissor() => Gpu?.Switch(EnableCap.ScissorTest, false);

    /// <summary>Clears the depth, and the colour if one is given.</summary>
    public void Clear(Color? color = null)
    {
        if (Gpu is null)
            return;
        Gpu.Apply(default);
        if (color is { } fill)
            Gpu.Gl.ClearColor(fill.R, fill.G, fill.B, fill.A);
        Gpu.Gl.Clear(ClearBufferMask.DepthBufferBit | (color is null ? 0 : ClearBufferMask.ColorBufferBit));
    }

    public void DrawMesh(Mesh? mesh, in Matrix4x4 world, Material? material, int subMesh = 0, int pass = 0, ShaderValues? values = null)
    {
        if (mesh is not null && (uint)subMesh < mesh.SubMeshCount)
            DrawRange(mesh, mesh.GetSubMesh(subMesh), world, material, pass, values);
    }

    /// <summary>Draws any range of a mesh's indices.</summary>
    public void DrawRange(Mesh mesh, SubMesh range, in Matrix4x4 world, Material? material, int pass = 0, ShaderValues? values = null)
    {
        if (!mesh.CanDraw(range) || !Prepare(material, pass, world, values, range.Count / 3))
            return;
        mesh.Bind(Gpu!);
        Gpu!.Gl.DrawElements(Primitive(mesh), (uint)range.Count, DrawElementsType.UnsignedInt, (void*)(range.Start * 4L));
    }

    /// <summary>Draws a mesh once for each instance: a structure of one to eight Vector4, read from location 8 on.</summary>
    public void DrawInstanced<T>(Mesh? mesh, Material? material, ReadOnlySpan<T> instances) where T : unmanaged
    {
        if (sizeof(T) % 16 != 0 || sizeof(T) > 128)
            throw new ArgumentException($"{typeof(T).Name} cannot be an instance: it must consist of one to eight Vector4.");
        if (mesh is null || instances.IsEmpty)
            return;
        var range = new SubMesh(0, mesh.Indices.Length);
        if (!mesh.CanDraw(range) || !Prepare(material, 0, Matrix4x4.Identity, null, (long)mesh.TriangleCount * instances.Length))
            return;

        var gl = Gpu!.Gl;
        mesh.Bind(Gpu);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, Gpu.InstanceBuffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, instances, BufferUsageARB.StreamDraw);
        uint vectors = (uint)sizeof(T) / 16;
        for (uint i = 0; i < vectors; i++)
        {
            gl.EnableVertexAttribArray(FirstInstanceLocation + i);
            gl.VertexAttribPointer(FirstInstanceLocation + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(T), (void*)(i * 16));
            gl.VertexAttribDivisor(FirstInstanceLocation + i, 1);
        }

        gl.DrawElementsInstanced(Primitive(mesh), (uint)range.Count, DrawElementsType.UnsignedInt, null, (uint)instances.Length);
        for (uint i = 0; i < vectors; i++)
            gl.DisableVertexAttribArray(FirstInstanceLocation + i);
    }

    /// <summary>Covers the target with one triangle; the shader includes Include/FullScreen.glsl.</summary>
    public void DrawFullScreen(Material? material, int pass = 0, ShaderValues? values = null)
    {
        if (material is not null)
            Counters.FullScreenPasses += Math.Min(1, (float)Width * Height / (_Window.Width * _Window.Height));
        if (!Prepare(material, pass, Matrix4x4.Identity, values, 1))
            return;
        Gpu!.Gl.BindVertexArray(Gpu.EmptyVertexArray);
        Gpu.Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>Makes the destination the target and covers it; the shader reads "_Source" and "_SourceTexel".</summary>
    public void Blit(Texture source, RenderTarget? destination, Material? material, int pass = 0)
    {
        SetTarget(destination);
        _BlitValues.Set(_Source, source);
        _BlitValues.Set(_SourceTexel, new Vector2(1f / source.Width, 1f / source.Height));
        DrawFullScreen(material, pass, _BlitValues);
    }

    /// <summary>Copies colour and, if asked, depth between targets. The current target stays.</summary>
    public void Copy(RenderTarget source, RenderTarget? destination, bool color = true, bool depth = false)
    {
        if (Gpu is null)
            return;
        uint from = source.Upload(Gpu), to = destination?.Upload(Gpu) ?? 0;
        var (width, height) = destination is null ? _Window : (destination.Width, destination.Height);
        NoScissor();
        Gpu.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        Gpu.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        var mask = (color ? ClearBufferMask.ColorBufferBit : 0) | (depth ? ClearBufferMask.DepthBufferBit : 0);
        var filter = depth || width == source.Width ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        Gpu.Gl.BlitFramebuffer(0, 0, source.Width, source.Height, 0, 0, width, height, mask, filter);
        SetTarget(Target);
    }

    /// <summary>Updates the mipmaps of a texture after it was drawn into.</summary>
    public void GenerateMipmaps(Texture texture)
    {
        Gpu?.BindForUpload(texture.Target, texture.Upload(Gpu));
        Gpu?.Gl.GenerateMipmap(texture.Target);
    }

    /// <summary>Waits for the card and copies what a target holds into a new 8-bit texture; blank without a window.</summary>
    public Texture ReadBack(RenderTarget source)
    {
        var pixels = new byte[source.Width * source.Height * 4];
        if (Gpu is not null)
        {
            Gpu.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source.Upload(Gpu));
            Gpu.Gl.ReadPixels(0, 0, (uint)source.Width, (uint)source.Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
            SetTarget(Target);
        }

        return new Texture(source.Width, source.Height, pixels: pixels) { Name = source.Name };
    }

    /// <summary>Compiles the program of a pass for the current keywords, without drawing.</summary>
    internal void Compile(Material material, int pass)
    {
        if (Gpu is not null)
            material.Shader.GetProgram(Gpu, pass, material.Keywords, _Keywords);
    }

    internal void Begin(Gpu? gpu, int width, int height)
    {
        Gpu = gpu;
        _Window = (Math.Max(1, width), Math.Max(1, height));
        Mirrored = false;
        gpu?.BeginFrame();
        SetTarget(null);
    }

    static PrimitiveType Primitive(Mesh mesh) => mesh.IsLines ? PrimitiveType.Lines : PrimitiveType.Triangles;

    /// <summary>Counts the draw and sets the card up for it; false when there is nothing more to do.</summary>
    internal bool Prepare(Material? material, int pass, in Matrix4x4 world, ShaderValues? values, long triangles)
    {
        if (material is not { Shader: { Exists: true } shader })
            return false;
        if ((uint)pass >= shader.Passes.Count)
        {
            Log.Once(LogLevel.Error, $"Material '{material.Name}': {shader.File} has no pass {pass}.");
            return false;
        }

        Counters.DrawCalls++;
        Counters.Triangles += triangles;
        if (Gpu is null || shader.GetProgram(Gpu, pass, material.Keywords, _Keywords) is not { } program)
            return false;

        var (name, state, _) = shader.Passes[pass];
        Gpu.Apply(name is ShaderPass.Shadow or ShaderPass.Mirror ? state : material.State ?? state);
        Gpu.SetMirrored(Mirrored != world.GetDeterminant() < 0);
        program.Use(world, values, material, Globals, Target);
        return true;
    }
}
