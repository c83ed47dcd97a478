namespace Zeph.Models.Land;

/// <summary>A natural bridge that the sea has cut out of the rock. It runs ahead from its place.</summary>
public sealed record Arch(Vector2 Place, float Heading, float Span, float Height, float Thickness, int Seed)
{
    const int Rows = 56, Sides = 26;

    /// <summary>Builds the rock around a point at sea level, in the colours of bare ground.</summary>
    internal Geometry Build(Vector2 origin)
    {
        var mesh = new MeshBuilder();
        using var frame = mesh.At((Place - origin).AtHeight(0), yaw: Heading);
        var rows = new Vector3[Rows][];
        for (int row = 0; row < Rows; row++)
        {
            float along = row / (Rows - 1f), swing = MathF.Sin(along * MathF.PI), foot = Maths.Square(2 * along - 1);
            var middle = new Vector3(Bump(along * 5, 0) * 2, Height * (0.62f + 0.3f * MathF.Sqrt(MathF.Abs(swing))) + Bump(along * 4, 7),
                along * Span);
            rows[row] = new Vector3[Sides];
            for (int side = 0; side < Sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
                float rough = 1 + 0.55f * Bump(along * 11 + cos * 1.5f, 20 + sin * 2) + 0.3f * Bump(along * 29 + cos * 3, 40 + sin * 4);
                float hanging = sin < 0 ? 1 + 1.3f * foot * foot : 0.6f;
                var edge = new Vector3(MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.7f), cos) * 0.62f, sin * 0.5f * hanging, 0);
                rows[row][side] = middle + edge * Thickness * rough;
            }
        }

        mesh.Loft(new Finish(new Vector3(0.85f, 0, 0)), rows);
        return mesh.Build();
    }

    float Bump(float x, float y) => Relief.SignedNoise(new Vector2(x, y), 3, Seed);
}
