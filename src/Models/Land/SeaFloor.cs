/*
 * Draws one shared grid of dunes on the sea bed around the camera, and nothing for a view above
 * water. Draw moves the mesh in whole dune lengths and Height repeats over that same length, so
 * the two must agree or the sand would jump. Sand builds the mesh once, at the first draw under
 * water.
 */
using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>The sand between the islands. It follows a camera under water; from above it is too deep to be seen.</summary>
sealed class SeaFloor : MeshRenderer
{
    const int Cells = 84;

    /// <summary>In metres. The dunes repeat, so the mesh can follow in whole steps without visible movement.</summary>
    const float Cell = 4, DuneLength = 96;

    const float Dunes = 0.55f;

    static Mesh? _Sand;

    public SeaFloor() => (Material, CastsShadows) = (ModelMaterials.Land, false);

    public required float Depth { get; init; }

    public override Bounds WorldBounds => Bounds.Around(Vectors.Up * -Depth, new Vector3(1e5f, 4, 1e5f));

    protected override void Draw(CommandList commands, in RendererDraw draw)
    {
        if (!draw.View.IsUnderWater)
            return;
        // A camera at x = 130 gives 1.35, rounded to 1, so the mesh sits at 96. The camera is at
        // most 48 m off the middle along an axis and the grid reaches 168 m, which leaves 120 m of
        // sand.
        var place = Vector3.Round(draw.View.Position / DuneLength) * DuneLength;
        commands.DrawMesh(_Sand ??= Sand(), Matrix4x4.CreateTranslation(place.WithY(-Depth)), draw.Material, draw.Slot, draw.Pass, Values);
    }

    static Mesh Sand()
    {
        const int Side = Cells + 1;
        var positions = new Vector3[Side * Side];
        var normals = new Vector3[Side * Side];
        var indices = new List<int>();
        for (int i = 0; i < positions.Length; i++)
        {
            int x = i % Side, z = i / Side;
            var place = new Vector2(x - Cells / 2f, z - Cells / 2f) * Cell;
            positions[i] = place.AtHeight(Height(place));
            // Sampled from Height 1 m to either side, not from neighbouring corners, so the rim
            // needs no special case. The 2 is the distance between the samples.
            normals[i] = Vector3.Normalize(new Vector3(
                Height(place - Vector2.UnitX) - Height(place + Vector2.UnitX),
                2,
                Height(place - Vector2.UnitY) - Height(place + Vector2.UnitY)));
            if (x < Cells && z < Cells)
                indices.AddRange([i, i + Side, i + Side + 1, i, i + Side + 1, i + 1]);
        }

        var colors = new Color[positions.Length];
        Array.Fill(colors, new Color(0.9f, 0, 0));
        return new Mesh { Name = "Sea floor" }.SetPositions(positions).SetNormals(normals).SetColors(colors)
            .SetUv0(new Vector2[positions.Length]).SetIndices([.. indices]);
    }

    static float Height(Vector2 place)
    {
        // The factors of at.X and at.Y below must stay whole numbers, or the dunes would not
        // repeat after DuneLength.
        var at = place * (MathF.Tau / DuneLength);
        float dunes = MathF.Sin(2 * at.X + MathF.Sin(3 * at.Y)) * MathF.Sin(at.Y + 1);
        return Dunes * (dunes + 0.5f * MathF.Sin(5 * at.Y + 2 * MathF.Sin(2 * at.X)));
    }
}
