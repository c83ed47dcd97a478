namespace Zeph.Models.Building;

/// <summary>How much sky each cell of a grid around a model sees, 0 to 255. It gives the soft shade where parts meet.</summary>
public sealed record Occlusion(Vector3 Origin, float Cell, int Width, int Height, int Depth, byte[] Openness)
{
    const int Rays = 31, Reach = 11, Open = 8, Margin = 2;

    /// <summary>Harbour walls reach down to the sea bed, where their shade would not be noticed.</summary>
    const float MinHeight = -2;

    public Vector3 Size => new Vector3(Width, Height, Depth) * Cell;

    public static Occlusion Bake(Geometry geometry, float cell)
    {
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var corner in geometry.Corners)
        {
            low = Vector3.Min(low, corner.Position);
            high = Vector3.Max(high, corner.Position);
        }

        low.Y = MathF.Max(low.Y, MinHeight);
        low -= new Vector3(Margin * cell);
        var cells = (high - low) / cell + new Vector3(Margin + 1);
        int width = Side(cells.X), height = Side(cells.Y), depth = Side(cells.Z);

        // Open cells around the grid let every ray run its full length without a bounds check.
        int row = width + Reach, layer = row * (height + Reach), start = Reach * (layer + row + 1), count = layer * depth;
        var grid = new byte[count + 2 * start + Vector<byte>.Count];
        Array.Fill(grid, (byte)Open);
        foreach (int[] indices in new[] { geometry.Main, geometry.Detail })
        {
            for (int i = 0; i < indices.Length; i += 3)
                Mark(geometry.Corners[indices[i]], geometry.Corners[indices[i + 1]], geometry.Corners[indices[i + 2]]);
        }

        byte[] seen = CastRays(grid, start, count, row, layer), openness = new byte[width * height * depth];
        for (int line = 0; line < height * depth; line++)
            seen.AsSpan(line / height * layer + line % height * row, width).CopyTo(openness.AsSpan(line * width));
        return new Occlusion(low, cell, width, height, depth, openness);

        void Mark(Corner a, Corner b, Corner c)
        {
            Vector3 from = (a.Position - low) / cell, first = (b.Position - a.Position) / cell, second = (c.Position - a.Position) / cell;
            bool isThin = a.Finish.Surface == Surface.Metal || Vector3.Cross(first, second).LengthSquared() < 0.1f;
            if (isThin)
                return;
            int firstSteps = (int)(first.Length() * 1.5f) + 1, secondSteps = (int)(second.Length() * 1.5f) + 1;
            for (int i = 0; i <= firstSteps; i++)
            {
                for (int j = 0; j * firstSteps <= (firstSteps - i) * secondSteps; j++)
                {
                    var point = from + first * i / firstSteps + second * j / secondSteps;
                    if (point.Y >= 0)
                        grid[start + (int)point.Z * layer + (int)point.Y * row + (int)point.X] = 0;
                }
            }
        }
    }

    /// <summary>Never a power of two: software rendering compiles a separate shader for textures with such a side.</summary>
    static int Side(float cells) => (int)cells + (int.IsPow2((int)cells) ? 1 : 0);

    /// <summary>A ray counts for less the sooner it hits something. The rays of neighbouring cells are followed in parallel.</summary>
    static byte[] CastRays(byte[] grid, int start, int count, int row, int layer)
    {
        var sums = new byte[count + Vector<byte>.Count];
        Span<int> offsets = stackalloc int[Reach];
        for (int ray = 0; ray < Rays; ray++)
        {
            float up = -0.1f + 1.08f * MathF.Pow((ray + 0.5f) / Rays, 0.8f), level = MathF.Sqrt(1 - up * up);
            var (sin, cos) = MathF.SinCos(ray * 2.39996f);
            for (int step = 0; step < Reach; step++)
            {
                var cell = Vector3.Round(new Vector3(cos * level, up, sin * level) * (step + 1));
                offsets[step] = start + (int)cell.Z * layer + (int)cell.Y * row + (int)cell.X;
            }

            for (int index = 0; index < count; index += Vector<byte>.Count)
            {
                var worth = new Vector<byte>(Open);
                for (int step = 0; step < Reach; step++)
                    worth = Vector.Min(worth,
                        Vector.Max(new Vector<byte>(grid, index + offsets[step]), new Vector<byte>((byte)(step / 2))));
                (new Vector<byte>(sums, index) + worth).CopyTo(sums, index);
            }
        }

        return sums;
    }
}
