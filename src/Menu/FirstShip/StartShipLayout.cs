using Zeph.Hangar.Bay;
using Zeph.Lifecycle;

namespace Zeph.FirstShip;

/// <summary>How the ships that a new player chooses from sail past the home port.</summary>
[ContentKind]
public sealed class StartShipLayout : DataAsset
{
    public static StartShipLayout Shipped => Resources.Require<StartShipLayout>("Config/StartShips");

    /// <summary>A round over open water, so wide that the sun keeps its place while the player chooses.</summary>
    public required IReadOnlyList<Vector2> Route { get; init; }

    /// <summary>Metres a second; the slowest ship must be able to make more.</summary>
    public required float Speed { get; init; }

    /// <summary>For each ship in the order of the definitions: metres to starboard and ahead of the formation's middle.</summary>
    public required IReadOnlyList<Vector2> Formation { get; init; }

    /// <summary>The place whose ship the view of all follows.</summary>
    public required int CameraPlace { get; init; }

    /// <summary>From that ship to what the view looks at.</summary>
    public required Vector3 CameraOffset { get; init; }

    /// <summary>Gives a scene the places.</summary>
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
