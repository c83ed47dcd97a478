namespace Zeph.Models.Shapes;

/// <summary>Settles where a ship's weapons stand, so that none floats or sinks into a house. Needs no mesh.</summary>
public sealed class ShipLayout(ShipShape shape)
{
    public HullOutline Outline { get; } = new(shape);

    /// <summary>The foot of each weapon in model space, in the order of the shape's mounts.</summary>
    public IReadOnlyList<Vector3> Seats { get; } = [.. shape.Mounts.Select(m => new Vector3(m.X * shape.Beam, m.Y, m.Z * shape.Length))];
}
