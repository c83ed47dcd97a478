using System.Runtime.InteropServices;

namespace Vantor.Interface;

/// <summary>What the interface's shader paints into a quad. The numbers are those of <c>Include/Interface.glsl</c>.</summary>
enum Paint
{
    Flat,
    Picture,
    Atlas,
    Plate,
    Arc,
    Glow,
}

/// <summary>A corner of a quad, in the coordinates of its rectangle.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct UiVertex
{
    public Vector3 Position;

    /// <summary>See <see cref="Vantor.Color.Pack"/>.</summary>
    public uint Color;

    public Vector2 Uv0;

    /// <summary>Free for mesh effects and custom shaders.</summary>
    public Vector4 Uv1;

    /// <summary>The <see cref="Paint"/> and its main measures; the next two hold what else it needs.</summary>
    internal Vector4 Form;
    internal Vector4 Edge;
    internal Vector3 Trim;
    internal float Opacity;
    internal uint BorderColor;

    public UiVertex(Vector2 position, Color color, Vector2 uv0 = default)
    {
        Position = new Vector3(position, 0);
        Color = color.Pack();
        Uv0 = uv0;
    }
}
