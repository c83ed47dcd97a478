using Zeph.Hangar.Bay;
using Zeph.Lifecycle;

namespace Zeph.FirstShip;

/// <summary>How the ships that a new player chooses from sail past the home port.</summary>
[ContentKind]
public sealed class StartShipLayout : DataAsset
{
    public static StartShipLayout Shipped => Resources.Require<StartShipLayout>("Config/StartShips");

    /// <summary>A circuit over open water, wide enough that the sun hardly moves while the player chooses.</summary>
    public required IReadOnlyList<Vector2> Route { get; init; }

    /// <summary>Metres a second; the slowest ship must be able to go faster.</summary>
    public required float Speed { get; init; }

    /// <summary>For each ship in the order of the definitions: metres to starboard and ahead of the formation's middle.</summary>
    public required IReadOnlyList<Vector2> Formation { get; init; }

    /// <summary>The place of the ship that the camera follows while it shows all of them.</summary>
    public required int CameraPlace { get; init; }

    /// <summary>The offset from that ship to the point that the camera then looks at.</summary>
    public required Vector3 CameraOffset { get; init; }

    /// <summary>Adds the places to a scene.</summary>
    public void Build(SceneObject parent)
    {
        var root = new SceneObject("StartShips", parent);
        var middle = new SceneObject("Formation", root);
        root.Add(new StartShipsSpawnPoint { Points = [.. Formation.Select(Place)] });
        root.Add(new SplineCurveController
        {
            Spline = new ClosedSpline(Route.Select(place => place.AtHeight(0))),
            Riders = [middle.Transform],
            Speed = Speed,
        });

        Transform Place(Vector2 offset) =>
            new SceneObject("Place", middle) { Transform = { LocalPosition = offset.AtHeight(0) } }.Transform;
    }
}
