using Vantor.Interface;

namespace Zeph.Models.Studio;

/// <summary>Figures that stand out from a surface, as on a coin.</summary>
public static class Embossing
{
    const int Rows = 120;
    const int Softenings = 2;

    /// <summary>Below this share of its height a shape's foot is hidden in the surface.</summary>
    const float Foot = 0.12f;

    /// <summary>Raises a shape towards -z from the plane z = 0, around the origin.</summary>
    /// <param name="size">The height of the shape's grid.</param>
    public static void Emboss(this MeshBuilder mesh, Finish finish, Outline shape, float size, float depth)
    {
        int columns = (int)(Rows * shape.AspectRatio);
        float[] heights = shape.Coverage(columns, Rows);
        for (int i = 0; i < Softenings; i++)
            heights = Softened(heights, columns);

        float cell = size / Rows;
        var corners = new Dictionary<(int, int), int>();
        for (int y = 1; y < Rows - 2; y++)
        {
            for (int x = 1; x < columns - 2; x++)
            {
                if (Height(x, y) + Height(x + 1, y) + Height(x, y + 1) + Height(x + 1, y + 1) > 0)
                    mesh.Quad(Corner(x, y), Corner(x + 1, y), Corner(x + 1, y + 1), Corner(x, y + 1));
            }
        }

        float Height(int x, int y) => heights[y * columns + x];

        int Corner(int x, int y)
        {
            if (corners.TryGetValue((x, y), out int known))
                return known;
            var place = new Vector3((x + 0.5f - columns / 2f) * cell, (Rows / 2f - y - 0.5f) * cell, (Foot - Height(x, y)) * depth);
            var slope = new Vector2(Height(x - 1, y) - Height(x + 1, y), Height(x, y + 1) - Height(x, y - 1)) * depth / (2 * cell);
            return corners[(x, y)] = mesh.Add(place, Vector3.Normalize(new Vector3(slope, -1)), finish);
        }
    }

    static float[] Softened(float[] heights, int columns)
    {
        var soft = new float[heights.Length];
        for (int i = columns + 1; i < heights.Length - columns - 1; i++)
        {
            for (int row = -columns; row <= columns; row += columns)
                soft[i] += (heights[i + row - 1] + heights[i + row] + heights[i + row + 1]) / 9;
        }

        return soft;
    }
}
