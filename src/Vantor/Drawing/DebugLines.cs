/*
 * Collects coloured segments in parallel lists and draws them as one line mesh. The shapes all go
 * through Line, and Draw sends the segments to cameras that have no target of their own. Nothing
 * clears the lists when a frame ends: the first Line or Count of a new frame does so, then puts
 * back the lines whose time has not run out.
 */
using System.Runtime.InteropServices;

namespace Vantor.Drawing;

/// <summary>Lines for developers that show through everything, for one frame or for some time.</summary>
public sealed class DebugLines
{
    readonly List<Vector3> _Points = [];
    readonly List<Color> _Colors = [];
    readonly List<int> _Indices = [];
    readonly List<(Vector3 From, Vector3 To, Color Color, double Until)> _Lasting = [];
    readonly Mesh _Mesh = new() { Name = "Debug lines", IsLines = true };
    Material? _Material;
    long _Frame;

    /// <summary>How many show in this frame.</summary>
    public int Count
    {
        get
        {
            ForgetOldFrame();
            return _Points.Count / 2;
        }
    }

    /// <param name="seconds">How much game time it stays beyond this frame.</param>
    public void Line(Vector3 from, Vector3 to, Color color, float seconds = 0)
    {
        ForgetOldFrame();
        Add(from, to, color);
        // Add has already put it into this frame; the entry here is read only when a later frame
        // refills the lists, so the line does not show twice.
        if (seconds > 0)
            _Lasting.Add((from, to, color, Clock.Current.GameTime + seconds));
    }

    public void Arrow(Vector3 from, Vector3 along, Color color)
    {
        Vector3 tip = from + along, neck = from + along * 0.85f;
        var side = along.Perpendicular().Normalized() * along.Length() * 0.06f;
        var other = Vector3.Cross(side, along.Normalized());
        Line(from, tip, color);
        foreach (var barb in (ReadOnlySpan<Vector3>)[side, -side, other, -other])
            Line(tip, neck + barb, color);
    }

    /// <summary>A level ring.</summary>
    public void Circle(Vector3 center, float radius, Color color)
    {
        const int Steps = 48;
        for (int i = 0; i < Steps; i++)
            Line(At(i), At(i + 1), color);

        Vector3 At(int step) => center + Rotations.Euler(0, 360f * step / Steps, 0).Forward() * radius;
    }

    [UnusedByGame]
    public void Box(Bounds box, Color color)
    {
        // Bits 1, 2 and 4 of a corner's number choose the far side in x, y and z. Going only from
        // a clear bit to a set one gives each of the 12 edges once: corner 5 leads to 7 alone.
        for (int corner = 0; corner < 8; corner++)
        for (int axis = 1; axis < 8; axis *= 2)
            if ((corner & axis) == 0)
                Line(At(corner), At(corner | axis), color);

        Vector3 At(int corner) => box.Min + box.Size * new Vector3(corner & 1, corner >> 1 & 1, corner >> 2);
    }

    internal void Draw(CommandList commands, CameraView view)
    {
        // Reading Count also drops the last frame's lines if no line was added in this one.
        if (Count == 0 || view.Camera.Target is not null)
            return;
        _Material ??= new Material("Unlit") { State = new RasterState(CullMode.Off, BlendMode.Alpha, DepthMode.Off) };
        _Material.Set("_Emission", 1);
        _Mesh.SetPositions(CollectionsMarshal.AsSpan(_Points)).SetColors(CollectionsMarshal.AsSpan(_Colors));
        commands.DrawMesh(_Mesh.SetIndices(CollectionsMarshal.AsSpan(_Indices)), Matrix4x4.Identity, _Material);
    }

    void ForgetOldFrame()
    {
        if (_Frame == Clock.Current.Frame)
            return;
        _Frame = Clock.Current.Frame;
        _Points.Clear();
        _Colors.Clear();
        _Indices.Clear();
        _Lasting.RemoveAll(static line => line.Until < Clock.Current.GameTime);
        foreach (var (from, to, color, _) in _Lasting)
            Add(from, to, color);
    }

    void Add(Vector3 from, Vector3 to, Color color)
    {
        // Comes before the points are added, while their count is still the index of the first new
        // one: a third line gets 4 and 5.
        _Indices.AddRange(_Points.Count, _Points.Count + 1);
        _Points.AddRange(from, to);
        _Colors.AddRange(color, color);
    }
}
