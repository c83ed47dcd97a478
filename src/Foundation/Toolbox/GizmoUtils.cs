using Vantor.Drawing;

namespace Zeph.Toolbox;

/// <summary>Outlines of zones and borders for developers; each is visible for one frame.</summary>
public static class GizmoUtils
{
    const float WallSpacing = 10;

    static DebugLines Lines => App.Current.Graphics.DebugLines;

    [UnusedByGame]
    public static void DrawCircleAtPointWithRadius(Vector3 center, float radius, Color color) => Lines.Circle(center, radius, color);

    [UnusedByGame]
    public static void DrawWiredCylinderAtPointWithRadius(Vector3 foot, float radius, float height, Color color)
    {
        var up = Vectors.Up * height;
        Lines.Circle(foot, radius, color);
        Lines.Circle(foot + up, radius, color);
        foreach (var side in (ReadOnlySpan<Vector3>)[Vectors.Right, Vectors.Forward, -Vectors.Right, -Vectors.Forward])
            Lines.Line(foot + side * radius, foot + side * radius + up, color);
    }

    /// <summary>A rectangle in the plane of the rotation's x and z.</summary>
    [UnusedByGame]
    public static void DrawRectAtPoint(Vector3 center, Quaternion rotation, Vector2 size, Color color) =>
        DrawWiredParallelepipedAtPoint(center, rotation, size.AtHeight(0), color);

    public static void DrawWiredParallelepipedAtPoint(Vector3 center, Quaternion rotation, Vector3 size, Color color)
    {
        // Each of the three bits of a corner's number selects a side; an edge joins two corners that differ in one bit.
        for (var corner = 0; corner < 8; corner++)
        {
            for (var bit = 1; bit < 8; bit <<= 1)
            {
                if ((corner & bit) == 0)
                    Lines.Line(Corner(corner), Corner(corner | bit), color);
            }
        }

        Vector3 Corner(int i) => center + rotation.Rotate(size * (new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f)));
    }

    [UnusedByGame]
    public static void DrawVerticalWall(Vector3 from, Vector3 to, float height, Color color)
    {
        for (var along = 0f; along <= Vector3.Distance(from, to); along += WallSpacing)
        {
            var foot = Vectors.MoveTowards(from, to, along);
            Lines.Line(foot, foot + Vectors.Up * height, color);
        }
    }
}
