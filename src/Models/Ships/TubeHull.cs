namespace Zeph.Models.Ships;

/// <summary>The closed hull of a submarine or a wing ship.</summary>
static class TubeHull
{
    /// <summary>The rings of the hull from stern to bow, closer together where the ends curve.</summary>
    public static Vector3[][] Rows(ShipLayout layout, int stations, int sides)
    {
        var shape = layout.Shape;
        var outline = layout.Outline;
        var rows = new Vector3[stations + 2][];
        for (int i = 0; i <= stations; i++)
        {
            float z = -MathF.Cos(i * MathF.PI / stations) * shape.Length / 2, girth = MathF.Max(0.004f, outline.Girth(z));
            var centre = new Vector3(0, outline.AxisHeight(z), z);
            rows[i + 1] = Solids.Oval(centre, shape.Beam / 2 * girth, (shape.Freeboard + shape.Draught) / 2 * girth, sides);
        }

        rows[0] = Solids.Oval(new Vector3(0, outline.AxisHeight(-shape.Length / 2), -shape.Length / 2 - 0.05f), 0.004f, 0.004f, sides);
        return rows;
    }
}
