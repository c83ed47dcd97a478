using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Vantor.Drawing;

/// <summary>A range of a mesh's indices that one material draws.</summary>
public readonly record struct SubMesh(int Start, int Count);

/// <summary>The attribute locations that Include/Common.glsl declares.</summary>
enum VertexChannel { Position, Normal, Tangent, Color, Uv0, Uv1 }

/// <summary>
/// Triangles with 32-bit indices. The front of a triangle (a, b, c) is where cross(b - a, c - a) points; seen from there it runs clockwise.
/// Setters copy, and allocate only to grow, so a mesh can be refilled every frame.
/// </summary>
public sealed class Mesh : GpuResource
{
    readonly MeshChannel _Indices = new(1);
    readonly MeshChannel[] _Channels = [new(3), new(3), new(4), new(4), new(2), new(4)];
    uint _VertexArray;
    bool _Changed;
    int _HighestIndex = -1;

    public int VertexCount => _Channels[0].Count;
    public int TriangleCount => _Indices.Count / 3;

    /// <summary>Empty means that the whole mesh is the one sub-mesh.</summary>
    public List<SubMesh> SubMeshes { get; } = [];
    public int SubMeshCount => Math.Max(1, SubMeshes.Count);

    /// <summary>Lines in place of triangles: two indices each.</summary>
    public bool IsLines { get; init; }

    public ReadOnlySpan<Vector3> Positions => Channel(VertexChannel.Position).Read<Vector3>();
    public ReadOnlySpan<Vector3> Normals => Channel(VertexChannel.Normal).Read<Vector3>();
    public ReadOnlySpan<Color> Colors => Channel(VertexChannel.Color).Read<Color>();
    public ReadOnlySpan<Vector2> Uv0 => Channel(VertexChannel.Uv0).Read<Vector2>();
    public ReadOnlySpan<Vector4> Uv1 => Channel(VertexChannel.Uv1).Read<Vector4>();
    public ReadOnlySpan<int> Indices => _Indices.Read<int>();

    /// <summary>The box around the positions, unless it is set after them.</summary>
    public Bounds Bounds { get; set; }

    public Mesh SetPositions(ReadOnlySpan<Vector3> values)
    {
        var bounds = values.IsEmpty ? default : Bounds.Empty;
        foreach (var position in values)
            bounds = bounds.Including(position);
        Bounds = bounds;
        return Write(Channel(VertexChannel.Position), values);
    }

    public Mesh SetNormals(ReadOnlySpan<Vector3> values) => Write(Channel(VertexChannel.Normal), values);
    public Mesh SetTangents(ReadOnlySpan<Vector4> values) => Write(Channel(VertexChannel.Tangent), values);
    public Mesh SetColors(ReadOnlySpan<Color> values) => Write(Channel(VertexChannel.Color), values);
    public Mesh SetUv0(ReadOnlySpan<Vector2> values) => Write(Channel(VertexChannel.Uv0), values);
    public Mesh SetUv1(ReadOnlySpan<Vector4> values) => Write(Channel(VertexChannel.Uv1), values);

    public Mesh SetIndices(ReadOnlySpan<int> values)
    {
        uint highest = 0;
        foreach (int index in values)
            highest = Math.Max(highest, (uint)index);
        _HighestIndex = values.IsEmpty ? -1 : (int)Math.Min(highest, int.MaxValue);
        return Write(_Indices, values);
    }

    public SubMesh GetSubMesh(int index) => SubMeshes.Count == 0 ? new SubMesh(0, _Indices.Count) : SubMeshes[index];

    /// <summary>False, with one line in the log, when drawing the range would read past the mesh's data.</summary>
    internal bool CanDraw(SubMesh range)
    {
        bool sound = _HighestIndex < VertexCount && range.Start >= 0 && range.Start + range.Count <= _Indices.Count;
        foreach (var channel in _Channels)
            sound &= channel.Count == 0 || channel.Count > _HighestIndex;
        if (!sound)
            Log.Once(LogLevel.Error, $"Mesh '{Name}' is not drawn: its indices or sub-meshes point past its data.");
        return sound && range.Count > 0;
    }

    internal unsafe void Bind(Gpu gpu)
    {
        var gl = gpu.Gl;
        if (MoveTo(gpu))
        {
            _VertexArray = gl.GenVertexArray();
            _Changed = true;
        }

        gl.BindVertexArray(_VertexArray);

        // Some drivers forget these default values whenever a mesh that has the channel is drawn.
        if (Normals.IsEmpty)
            gl.VertexAttrib4((uint)VertexChannel.Normal, 0f, 1f, 0f, 0f);
        if (Colors.IsEmpty)
            gl.VertexAttrib4((uint)VertexChannel.Color, 1f, 1f, 1f, 1f);
        if (!_Changed)
            return;

        _Changed = false;
        _Indices.Upload(gl, BufferTargetARB.ElementArrayBuffer);
        for (uint location = 0; location < _Channels.Length; location++)
        {
            var channel = _Channels[location];
            if (channel.Count == 0)
                gl.DisableVertexAttribArray(location);
            else if (channel.Upload(gl, BufferTargetARB.ArrayBuffer))
            {
                gl.EnableVertexAttribArray(location);
                gl.VertexAttribPointer(location, channel.Width, VertexAttribPointerType.Float, false, 0, null);
            }
        }
    }

    private protected override void Release(Gpu gpu)
    {
        gpu.Discard(GpuObject.VertexArray, _VertexArray);
        _Indices.Release(gpu);
        foreach (var channel in _Channels)
            channel.Release(gpu);
    }

    MeshChannel Channel(VertexChannel channel) => _Channels[(int)channel];

    Mesh Write<T>(MeshChannel channel, ReadOnlySpan<T> values) where T : unmanaged
    {
        channel.Write(MemoryMarshal.Cast<T, int>(values));
        _Changed = true;
        return this;
    }

    /// <summary>One array of a mesh, kept as four-byte words regardless of their type.</summary>
    sealed class MeshChannel(int width)
    {
        int[] _Words = [];
        uint _Buffer;
        bool _Changed;

        public int Width => width;
        public int Count { get; private set; }

        public ReadOnlySpan<T> Read<T>() where T : unmanaged => MemoryMarshal.Cast<int, T>(_Words.AsSpan(0, Count * width));

        public void Write(ReadOnlySpan<int> words)
        {
            if (_Words.Length < words.Length)
                _Words = new int[_Words.Length == 0 ? words.Length : words.Length * 3 / 2];
            words.CopyTo(_Words);
            Count = words.Length / width;
            _Changed = true;
        }

        public bool Upload(GL gl, BufferTargetARB target)
        {
            if (!_Changed)
                return false;
            var usage = _Buffer == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
            if (_Buffer == 0)
                _Buffer = gl.GenBuffer();
            gl.BindBuffer(target, _Buffer);
            gl.BufferData(target, Read<int>(), usage);
            _Changed = false;
            return true;
        }

        public void Release(Gpu gpu)
        {
            gpu.Discard(GpuObject.Buffer, _Buffer);
            _Buffer = 0;
            _Changed = true;
        }
    }
}
