namespace Zeph.Models.Ships;

/// <summary>The plain body that is shown while a model is still being made: the lines of the hull and the largest houses.</summary>
static class StandIn
{
    const int Stations = 14, TubeSides = 12;

    /// <summary>A factor on its colours: without ambient occlusion it would be much brighter than the model.</summary>
    const float Darkness = 0.6f;

    /// <summary>The thickness of an aircraft's body and wings, and the depth of its wings, as shares of its length.</summary>
    const float BodyWidth = 0.11f, WingThickness = 0.02f, WingDepth = 0.22f;

    public static Geometry Of(ShipShape shape)
    {
        var mesh = new MeshBuilder();
        var layout = new ShipLayout(shape);
        var paint = PaintOf(shape.Livery);
        if (layout.Outline.IsTube)
        {
            mesh.Loft(paint, TubeHull.Rows(layout, Stations, TubeSides));
        }
        else
        {
            Vector3[][] frames = [.. Enumerable.Range(0, Stations + 1).Select(index => Frame(layout, index / (float)Stations))];
            mesh.BothSides(() => mesh.Loft(paint, frames, closed: false, outward: Vector3.UnitX + Vector3.UnitY));
            mesh.Face(paint, -Vector3.UnitZ, [.. frames[0], .. frames[0].Reverse().Select(point => point with { X = -point.X })]);
        }

        foreach (var house in layout.Structures.Where(part => part.IsHouse || part.Kind is BlockKind.Sail or BlockKind.Funnel))
            mesh.Block(paint, house.Body);
        return mesh.Build();
    }

    public static Geometry Of(UnitShape shape)
    {
        if (shape.IsEscort)
            return Of(EscortShape.Of(shape));
        var mesh = new MeshBuilder();
        var paint = PaintOf(shape.Livery);
        float length = shape.Length;
        mesh.Box(paint, new Vector3(0, shape.IsAircraft ? -BodyWidth * length / 2 : 0, 0),
            new Vector3(shape.IsAircraft ? BodyWidth * length : shape.Width, BodyWidth * length, length));
        if (shape.IsAircraft && shape.Form is not (UnitForm.Helicopter or UnitForm.TransportHelicopter))
            mesh.Box(paint, Vector3.Zero, new Vector3(shape.Width, WingThickness * length, WingDepth * length));
        return mesh.Build();
    }

    static Finish PaintOf(Livery livery) => PaintScheme.Of(livery).Plain.Shade(Darkness);

    /// <summary>From the keel past the waterline and the edge of the deck to its middle.</summary>
    static Vector3[] Frame(ShipLayout layout, float station)
    {
        var outline = layout.Outline;
        float stern = -layout.Shape.Length / 2, water = At(0), deck = outline.DeckHeight(water), edge = At(deck);
        return
        [
            new(0, -outline.KeelDepth(water), water), new(outline.HalfWidth(water, 0), 0, water),
            new(outline.HalfWidth(edge, deck), deck, edge), new(0, deck, edge),
        ];

        float At(float height) => float.Lerp(stern, outline.StemAt(height), station);
    }
}
