using Vantor.Drawing;

namespace Zeph.Models;

/// <summary>
/// Geometry prepared for drawing. It can be created on any thread and never changes afterwards, so all instances share it.
/// </summary>
public sealed class Model
{
    static readonly ShaderId _Openness = "_Openness", _OpennessOrigin = "_OpennessOrigin", _OpennessSize = "_OpennessSize";

    int _Views;

    /// <param name="shadeCell">The cell size of its ambient occlusion in metres; 0 for things too small to need any.</param>
    public Model(Geometry geometry, float shadeCell = 0)
    {
        Near = MeshOf(geometry.Corners, [.. geometry.Main, .. geometry.Detail], geometry.Railings);
        Far = geometry.Detail.Length + geometry.Railings.Length > 0 ? MeshOf(geometry.Corners, geometry.Main, []) : Near;
        HasRailings = geometry.Railings.Length > 0;
        TurningParts = [.. geometry.TurningParts.Select(part => (part, new Model(part.Geometry)))];
        if (shadeCell <= 0)
            return;
        var occlusion = Occlusion.Bake(geometry, shadeCell);
        var openness = new Texture(occlusion.Width, occlusion.Height, TextureFormat.R8, occlusion.Openness, occlusion.Depth);
        Shade = (openness, new Vector4(occlusion.Origin, shadeCell), occlusion.Size);
    }

    public Mesh Near { get; }

    /// <summary>Without clutter and railings: for distant models, reflections and far shadows.</summary>
    public Mesh Far { get; }

    /// <summary>Whether any view shows it.</summary>
    public bool IsShown => _Views > 0;

    internal bool HasRailings { get; }
    internal (Texture Openness, Vector4 OriginAndCell, Vector3 Size)? Shade { get; }
    internal IReadOnlyList<(TurningPart Part, Model Model)> TurningParts { get; }

    /// <summary>Every view adds 1 when it shows the model and -1 when it stops. Views of several games may share a model.</summary>
    internal void CountView(int change) => Interlocked.Add(ref _Views, change);

    /// <summary>Gives a draw of this model its ambient occlusion.</summary>
    internal void ApplyShade(ShaderValues values)
    {
        if (Shade is not var (openness, origin, size))
            return;
        values.Set(_Openness, openness);
        values.Set(_OpennessOrigin, origin);
        values.Set(_OpennessSize, size);
    }

    /// <summary>A mesh of only the corners in use, with the solid triangles as its first part and the railings as its second.</summary>
    internal static Mesh MeshOf(Corner[] corners, int[] solid, int[] railings)
    {
        int[] indices = [.. solid, .. railings];

        // The new number of each corner, counted from 1; 0 for those that no triangle uses.
        var numbers = new int[corners.Length];
        int count = 0;
        foreach (ref int index in indices.AsSpan())
        {
            if (numbers[index] == 0)
                numbers[index] = ++count;
            index = numbers[index] - 1;
        }

        var positions = new Vector3[count];
        var normals = new Vector3[count];
        var colors = new Color[count];
        var kinds = new Vector2[count];
        for (int i = 0; i < corners.Length; i++)
        {
            if (numbers[i] == 0)
                continue;
            int slot = numbers[i] - 1;
            var (position, normal, finish, rise) = corners[i];
            positions[slot] = position;
            normals[slot] = normal;
            colors[slot] = Color.From(finish.Color);
            kinds[slot] = new Vector2((float)finish.Surface, rise);
        }

        var mesh = new Mesh().SetPositions(positions).SetNormals(normals).SetColors(colors).SetUv0(kinds).SetIndices(indices);
        mesh.SubMeshes.AddRange([new SubMesh(0, solid.Length), new SubMesh(solid.Length, railings.Length)]);
        return mesh;
    }
}
