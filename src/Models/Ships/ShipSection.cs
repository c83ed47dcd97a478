namespace Zeph.Models.Ships;

/// <summary>One department of the shipyard: the hull, the masts, the clutter. It builds everything of its kind that the ship has.</summary>
abstract class ShipSection(Shipyard yard)
{
    protected Shipyard Yard => yard;
    protected MeshBuilder Mesh => yard.Mesh;
    protected ShipLayout Layout => yard.Layout;
    protected ShipShape Shape => yard.Layout.Shape;
    protected HullOutline Outline => yard.Layout.Outline;
    protected PaintScheme Paint => yard.Paint;
    protected bool IsStealthy => StructurePlanner.IsStealthy(Shape);

    protected static Vector3 Up => Vector3.UnitY;
    protected static Vector3 Ahead => Vector3.UnitZ;
    protected static Vector3 Starboard => Vector3.UnitX;

    public abstract void Build();

    protected IEnumerable<Prism> BodiesOf(params BlockKind[] kinds) =>
        Layout.Structures.Where(part => kinds.Contains(part.Kind)).Select(part => part.Body);

    /// <summary>The z of a share of the ship's length, -0.5 at the stern to 0.5 at the bow.</summary>
    protected float Along(float share) => share * Shape.Length;

    /// <summary>A point of the starboard side, lifted off it by <paramref name="proud"/>.</summary>
    protected Vector3 OnHull(float z, float y, float proud = 0) => new(Outline.HalfWidth(z, y) + proud, y, z);

    protected Vector3 OnDeck(float x, float z) => new(x, Layout.DeckAt(z), z);

    /// <summary>The ship's number on both sides of the hull.</summary>
    protected void HullNumber(float z, float y, float height)
    {
        using var detail = Mesh.Detail();
        foreach (int side in (int[])[1, -1])
        {
            Mesh.Number(Finish.White, Shape.Pennant, height, Starboard * side,
                point => OnHull(z + point.X * side, y + point.Y, 0.016f) * new Vector3(side, 1, 1));
        }
    }
}
