using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Models.Land;

namespace Zeph.Hangar.Bay;

/// <summary>Where ships sail and lie in the port. Each place counts as a separate player.</summary>
[ContentKind]
public sealed class HangarLayout : DataAsset
{
    public static HangarLayout Shipped => Resources.Require<HangarLayout>("Config/Hangar");

    /// <summary>The circuit of the player's ships. They avoid nothing, so it must keep clear of the land.</summary>
    public required IReadOnlyList<Vector2> Route { get; init; }

    /// <summary>Where the first ship begins, as a fraction of the circuit.</summary>
    public required float StartPosition { get; init; }

    /// <summary>The most ships that sail in line, and the metres from one to the next.</summary>
    public required int OwnedPlaces { get; init; }

    /// <inheritdoc cref="OwnedPlaces"/>
    public required float Spacing { get; init; }

    /// <summary>Where the ships for sale lie.</summary>
    public required IReadOnlyList<MapPlace> Anchorages { get; init; }

    public override void OnLoaded()
    {
        int places = OwnedPlaces + Anchorages.Count;
        if (places > PlayerTurns.Count)
            throw new PlainException($"ownedPlaces and anchorages may be {PlayerTurns.Count} together, not {places}");
    }

    /// <summary>Adds the places to a scene.</summary>
    public void Build(SceneObject parent)
    {
        var root = new SceneObject("Hangar", parent);
        root.Add(new ShopSpawnPoints { Points = [.. Anchorages.Select(Anchorage)] });
        var owned = root.Add(new OwnedSpawnPoints { Points = [.. Enumerable.Range(0, OwnedPlaces).Select(_ => Point("PlaceInLine"))] });
        root.Add(new SplineCurveController
        {
            Spline = new ClosedSpline(Route.Select(place => place.AtHeight(0))),
            StartPosition = StartPosition,
            Riders = owned.Points,
            Spacing = Spacing,
        });

        Transform Point(string name) => new SceneObject(name, root).Transform;

        Transform Anchorage(MapPlace place)
        {
            var point = Point("Anchorage");
            point.SetPose(place.Position, place.Rotation);
            return point;
        }
    }
}

/// <summary>The places of the ships for sale.</summary>
public sealed class ShopSpawnPoints : Component, ISceneSetting, ISpawnPoints
{
    public required IReadOnlyList<Transform> Points { get; init; }
}
