namespace Zeph.Models.Shapes;

/// <summary>The outline of a flight deck that covers the whole ship.</summary>
public sealed class FlightDeckPlan
{
    // Edges from stern to bow: a share of the ship's length, and a share of the deck's half width.
    static readonly Vector2[] _StraightEdge = [new(-0.5f, 0.86f), new(-0.45f, 1), new(0.35f, 1), new(0.5f, 0.66f)];

    static readonly Vector2[] _IslandEdge =
        [new(-0.5f, 0.76f), new(-0.425f, 0.8f), new(-0.35f, 1.04f), new(0.2f, 1.04f), new(0.3f, 0.84f), new(0.5f, 0.52f)];

    static readonly Vector2[] _AngledEdge =
    [
        new(-0.5f, 0.76f), new(-0.425f, 0.86f), new(-0.25f, 1.1f), new(0.15f, 1.42f), new(0.2f, 1.36f), new(0.3f, 0.84f), new(0.5f, 0.52f),
    ];

    readonly HullOutline _Hull;
    readonly float _Length, _HalfWidth;

    FlightDeckPlan(ShipShape shape, ShipBlock deck)
    {
        _Hull = new HullOutline(shape);
        _Length = shape.Length;
        _HalfWidth = deck.Width * shape.Beam / 2;
        Height = deck.Base + deck.Height;
        IsAngled = shape.Blocks.Any(block => block.Part == BlockKind.AngledDeck);
    }

    public float Height { get; }
    public bool IsAngled { get; }

    /// <summary>Null for a ship that has no flight deck or only a helicopter pad.</summary>
    public static FlightDeckPlan? Of(ShipShape shape) =>
        shape.Blocks.FirstOrDefault(block => block is { Part: BlockKind.FlightDeck, Length: > 0.9f }) is { } deck ? new(shape, deck) : null;

    /// <summary>The distance of the edge from the centre line; side is 1 for starboard, -1 for port.</summary>
    public float Edge(float z, int side)
    {
        var edge = EdgeOn(side);
        float share = Math.Clamp(z / _Length, -0.5f, 0.5f);
        int next = Math.Max(1, Array.FindIndex(edge, point => point.X >= share));
        Vector2 from = edge[next - 1], to = edge[next];
        float width = _HalfWidth * float.Lerp(from.Y, to.Y, (share - from.X) / (to.X - from.X));
        return MathF.Max(width, _Hull.HalfWidthAtDeck(z) + 0.04f);
    }

    Vector2[] EdgeOn(int side)
    {
        if (!IsAngled)
            return _StraightEdge;
        return side > 0 ? _IslandEdge : _AngledEdge;
    }
}
