namespace Vantor.Drawing;

/// <summary>Plain shapes of unit size, which are shared and must never be changed, and operations on whole meshes.</summary>
public static class Meshes
{
    /// <summary>In the x-y plane, facing -z: a camera that looks along +z sees its front.</summary>
    public static Mesh Quad { get; } = Patch("Quad", 1, 1, (u, v) => (new Vector3(u - 0.5f, v - 0.5f, 0), -Vector3.UnitZ));

    /// <summary>In the x-z plane, facing up.</summary>
    public static Mesh Plane { get; } = Patch("Plane", 1, 1, (u, v) => (new Vector3(u - 0.5f, 0, v - 0.5f), Vector3.UnitY));

    public static Mesh Cube { get; } = MakeCube();

    /// <summary>Of diameter 1.</summary>
    public static Mesh Sphere { get; } = Patch("Sphere", 32, 16, (u, v) =>
    {
        float ring = MathF.Sin(v * MathF.PI);
        var normal = new Vector3(MathF.Cos(u * MathF.Tau) * ring, -MathF.Cos(v * MathF.PI), MathF.Sin(u * MathF.Tau) * ring);
        return (normal / 2, normal);
    });

    /// <summary>A grid over (u, v) from 0 to 1, whose front shows u running right and v running up.</summary>
    public static Mesh Patch(string name, int columns, int rows, Func<float, float, (Vector3 Position, Vector3 Normal)> surface)
    {
        List<Vector3> positions = [], normals = [];
        List<Vector2> uvs = [];
        List<int> indices = [];
        for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++)
        {
            var uv = new Vector2(column / (float)columns, row / (float)rows);
            var (position, normal) = surface(uv.X, uv.Y);
            int here = positions.Count, above = here + columns + 1;
            positions.Add(position);
            normals.Add(normal);
            uvs.Add(uv);
            if (row < rows && column < columns)
                indices.AddRange([here, above, above + 1, here, above + 1, here + 1]);
        }

        return new Mesh { Name = name }.SetPositions([.. positions]).SetNormals([.. normals]).SetUv0([.. uvs]).SetIndices([.. indices]);
    }

    /// <summary>One mesh of all parts, each moved by its matrix. Sub-meshes and tangents are not carried over.</summary>
    public static Mesh Merge(string name, IEnumerable<(Mesh Mesh, Matrix4x4 Matrix)> parts)
    {
        List<Vector3> positions = [], normals = [];
        List<Color> colors = [];
        List<Vector2> uv0 = [];
        List<Vector4> uv1 = [];
        List<int> indices = [];
        foreach (var (mesh, matrix) in parts)
        {
            int first = positions.Count;
            Matrix4x4.Invert(matrix, out var inverse);
            var normalMatrix = Matrix4x4.Transpose(inverse);
            for (int i = 0; i < mesh.VertexCount; i++)
            {
                positions.Add(Vector3.Transform(mesh.Positions[i], matrix));
                normals.Add(Vector3.Normalize(Vector3.TransformNormal(At(mesh.Normals, i, Vector3.UnitY), normalMatrix)));
                colors.Add(At(mesh.Colors, i, Color.White));
                uv0.Add(At(mesh.Uv0, i, default));
                uv1.Add(At(mesh.Uv1, i, default));
            }

            int flip = matrix.GetDeterminant() < 0 ? 1 : 0;
            var corners = mesh.Indices;
            for (int i = 0; i + 2 < corners.Length; i += 3)
                indices.AddRange([first + corners[i], first + corners[i + 1 + flip], first + corners[i + 2 - flip]]);
        }

        return new Mesh { Name = name }.SetPositions([.. positions]).SetNormals([.. normals]).SetColors([.. colors])
            .SetUv0([.. uv0]).SetUv1([.. uv1]).SetIndices([.. indices]);
    }

    static T At<T>(ReadOnlySpan<T> values, int index, T missing) => index < values.Length ? values[index] : missing;

    static Mesh MakeCube()
    {
        (float Yaw, float Pitch)[] faces = [(0, 0), (1, 0), (2, 0), (3, 0), (0, 1), (0, -1)];
        var outwards = Matrix4x4.CreateTranslation(0, 0, -0.5f);
        return Merge("Cube", faces.Select(face =>
            (Quad, outwards * Matrix4x4.CreateFromYawPitchRoll(face.Yaw * MathF.PI / 2, face.Pitch * MathF.PI / 2, 0))));
    }
}
