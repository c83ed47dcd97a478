/*
 * Gathers a frame's quads in an array and copies them to the graphics card only when they are
 * drawn. Clear starts a frame, Append adds the quads, and Draw renders any run of them; the first
 * Draw after Clear uploads the whole array, so later ones reuse it. Appending must therefore be
 * finished before that first Draw.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>The vertices of one frame's quads, and their copy on the graphics card.</summary>
sealed unsafe class QuadBuffer : GpuResource
{
    /// <summary>
    /// Trim has three floats but is read as four, so Opacity, which follows it in memory, arrives
    /// as the fourth.
    /// </summary>
    static readonly (uint Location, int Count, string Field)[] _Attributes =
    [
        (0, 3, nameof(UiVertex.Position)), (3, 4, nameof(UiVertex.Color)), (4, 2, nameof(UiVertex.Uv0)), (5, 4, nameof(UiVertex.Uv1)),
        (6, 4, nameof(UiVertex.Form)), (7, 4, nameof(UiVertex.Edge)), (8, 4, nameof(UiVertex.Trim)), (9, 4, nameof(UiVertex.BorderColor)),
    ];

    UiVertex[] _Vertices = new UiVertex[256];
    uint _VertexArray;
    uint _VertexBuffer;
    uint _IndexBuffer;
    int _IndexedQuads;
    bool _Changed;

    public int QuadCount { get; private set; }

    public ReadOnlySpan<UiVertex> Vertices => _Vertices.AsSpan(0, QuadCount * 4);

    public void Clear() => (QuadCount, _Changed) = (0, true);

    /// <summary>
    /// Expects whole quads, four vertices each. The returned span allows changes in place until a
    /// later Append resizes the array.
    /// </summary>
    public Span<UiVertex> Append(ReadOnlySpan<UiVertex> vertices)
    {
        int start = QuadCount * 4;
        if (start + vertices.Length > _Vertices.Length)
            Array.Resize(ref _Vertices, (start + vertices.Length) * 2);

        var copy = _Vertices.AsSpan(start, vertices.Length);
        vertices.CopyTo(copy);
        QuadCount += vertices.Length / 4;
        return copy;
    }

    /// <summary>Draws with the current shader and state.</summary>
    public void Draw(Gpu gpu, int firstQuad, int quads)
    {
        var gl = gpu.Gl;
        if (MoveTo(gpu))
            Create(gl);

        gl.BindVertexArray(_VertexArray);
        if (_Changed)
            Upload(gl);
        // The offset is in bytes: quad 10 begins at 10 * 6 * 4 = 240.
        gl.DrawElements(PrimitiveType.Triangles, (uint)quads * 6, DrawElementsType.UnsignedInt, (void*)(firstQuad * 6L * sizeof(int)));
    }

    private protected override void Release(Gpu gpu)
    {
        gpu.Discard(GpuObject.VertexArray, _VertexArray);
        gpu.Discard(GpuObject.Buffer, _VertexBuffer);
        gpu.Discard(GpuObject.Buffer, _IndexBuffer);
    }

    void Create(GL gl)
    {
        _VertexArray = gl.GenVertexArray();
        _VertexBuffer = gl.GenBuffer();
        _IndexBuffer = gl.GenBuffer();
        // The new buffers are empty, so both resets make the next Upload fill them.
        _IndexedQuads = 0;
        _Changed = true;
        gl.BindVertexArray(_VertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _VertexBuffer);
        // The vertex array remembers this binding, so Draw need not bind the indices again.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _IndexBuffer);
        foreach (var (location, count, field) in _Attributes)
        {
            // Colours are four packed bytes, scaled to 0 to 1 for the shader.
            bool isColor = field is nameof(UiVertex.Color) or nameof(UiVertex.BorderColor);
            var type = isColor ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float;
            gl.EnableVertexAttribArray(location);
            gl.VertexAttribPointer(location, count, type, isColor, (uint)sizeof(UiVertex), (void*)Marshal.OffsetOf<UiVertex>(field));
        }
    }

    void Upload(GL gl)
    {
        _Changed = false;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _VertexBuffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, Vertices, BufferUsageARB.StreamDraw);
        if (QuadCount <= _IndexedQuads)
            return;

        // Covers the array's full capacity, so the indices are rewritten only once QuadCount
        // outgrows it.
        _IndexedQuads = _Vertices.Length / 4;
        ReadOnlySpan<int> corners = [0, 1, 2, 2, 3, 0];
        var indices = new int[_IndexedQuads * 6];
        // Quad 1 gets 4, 5, 6 and 6, 7, 4.
        for (int i = 0; i < indices.Length; i++)
            indices[i] = i / 6 * 4 + corners[i % 6];
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
    }
}
