using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>A part of a large mesh, which need not be drawn where it is out of sight.</summary>
public readonly record struct MeshPatch(SubMesh Range, Bounds Bounds)
{
    const int PatchesAcross = 4;

    /// <summary>How many metres the wind may bend a tree out of its patch.</summary>
    const float Sway = 0.5f;

    /// <summary>Groups the triangles of a mesh by the square of land on which they stand.</summary>
    public static List<MeshPatch> Divide(Mesh mesh)
    {
        var positions = mesh.Positions;
        List<MeshPatch> patches = [];
        List<int> indices = [];
        foreach (var square in Squares(mesh))
        {
            var bounds = Bounds.Empty;
            foreach (int index in square)
                bounds = bounds.Including(positions[index] - new Vector3(Sway)).Including(positions[index] + new Vector3(Sway));
            if (square.Count > 0)
                patches.Add(new MeshPatch(new SubMesh(indices.Count, square.Count), bounds));
            indices.AddRange(square);
        }

        mesh.SetIndices([.. indices]);
        return patches;
    }

    static List<int>[] Squares(Mesh mesh)
    {
        var indices = mesh.Indices;
        var positions = mesh.Positions;
        List<int>[] squares = [.. Enumerable.Range(0, PatchesAcross * PatchesAcross).Select(_ => new List<int>())];
        for (int i = 0; i < indices.Length; i += 3)
        {
            var place = (positions[indices[i]] - mesh.Bounds.Min) / mesh.Bounds.Size * PatchesAcross;
            int x = Math.Min((int)place.X, PatchesAcross - 1), z = Math.Min((int)place.Z, PatchesAcross - 1);
            squares[z * PatchesAcross + x].AddRange(indices.Slice(i, 3));
        }

        return squares;
    }
}
