namespace Zeph.Models;

/// <summary>The root of a ship's model, on which its weapons are set.</summary>
public sealed class ShipModel : Component
{
    public required ShipLayout Layout { get; init; }
    public required ModelView Body { get; init; }

    /// <summary>Makes the place of a mount, turned as its weapon rests.</summary>
    public SceneObject AddSeat(int mount)
    {
        var seat = new SceneObject($"Seat {mount}", Object);
        seat.Transform.LocalPosition = Layout.Seats[mount];
        seat.Transform.LocalEuler = new Vector3(0, Layout.Shape.Mounts[mount].Yaw, 0);
        return seat;
    }
}
