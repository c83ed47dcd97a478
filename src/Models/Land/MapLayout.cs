using ObjectScatter;
using Zeph.Models.Floating;

namespace Zeph.Models.Land;

/// <summary>A file of <c>content/Maps</c>: the land of a map and the places on it. Places are x and z, headings degrees from +z.</summary>
[ContentKind("Map")]
public sealed class MapLayout : DataAsset
{
    public const string Folder = "Maps";

    /// <summary>Metres between two ships of a fleet at the start.</summary>
    const float SpawnGap = 32;

    public static IReadOnlyList<string> Ids => [.. ContentFiles.Shipped.List(Folder).Select(path => path[(Folder.Length + 1)..])];

    public required string Name { get; init; }
    public string Description { get; init; } = "";

    /// <summary>The side of the square around the origin in which ships may sail.</summary>
    public required float Size { get; init; }

    /// <summary>How deep the water is away from the shores.</summary>
    public required float Depth { get; init; }

    /// <summary>The name of the mood in which the map is shown if no weather is chosen.</summary>
    public required string Mood { get; init; }

    public Landform Landform { get; init; }
    public GroundLook Ground { get; init; } = new();

    /// <summary>How the houses of its harbours and villages are built.</summary>
    public BuildingStyle Buildings { get; init; } = new();

    /// <summary>The plants and stones all over its islands, and those scattered in chosen places.</summary>
    public IReadOnlyList<EnvironmentGeneratorLayer> Layers { get; init; } = [];
    public IReadOnlyList<ScatterSetup> Scatters { get; init; } = [];

    public IReadOnlyList<Landmark> Landmarks { get; init; } = [];
    public IReadOnlyList<Arch> Arches { get; init; } = [];
    public IReadOnlyList<FloatingProp> Floats { get; init; } = [];

    /// <summary>The ice along its shores; null where none forms.</summary>
    public IceEdgeGenerator? IceEdge { get; init; }

    public required IReadOnlyList<Island> Islands { get; init; }
    public IReadOnlyList<Harbour> Harbours { get; init; } = [];

    /// <summary>The middle of each team's starting line.</summary>
    public IReadOnlyList<MapPlace> Fleets { get; init; } = [];

    /// <summary>For a lesson: where each team's second ship lies, instead of on the line.</summary>
    public IReadOnlyList<MapPlace> Reinforcements { get; init; } = [];

    /// <summary>For a lesson: the marks to which the player sails, in order, each with the course on which it is reached.</summary>
    public IReadOnlyList<MapPlace> Waypoints { get; init; } = [];

    /// <summary>Where the targets of a test drive lie: metres to the right and ahead of the first berth, headings from its own.</summary>
    public IReadOnlyList<MapPlace> TestTargets { get; init; } = [];

    /// <summary>Where troops can be put down; a zone's id is its place in this list.</summary>
    public IReadOnlyList<LandingZone> LandingZones { get; init; } = [];

    /// <summary>The ground as a function; it costs nothing until it is used.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public Terrain Terrain => field ??= new Terrain(this);

    public static MapLayout Load(string id) => Resources.Require<MapLayout>($"{Folder}/{id}");

    /// <summary>The height of the ground, or of the landmark that stands there.</summary>
    public float SkylineAt(Vector2 place)
    {
        float height = Terrain.HeightAt(place);

        // The camera asks in every frame, and walking a list behind an interface allocates.
        for (int i = 0; i < Landmarks.Count; i++)
        {
            var landmark = Landmarks[i];
            if (Vector2.Distance(place, landmark.Place) < landmark.Bulk.Radius)
                height = MathF.Max(height, Maths.AtLeast(Terrain.HeightAt(landmark.Place), 0) + landmark.Bulk.Height);
        }

        return height;
    }

    /// <summary>Where a team's ship starts: the first in the middle of the line, the others to either side and a little behind.</summary>
    public MapPlace SpawnPlace(int team, int index)
    {
        if (index == 1 && team < Reinforcements.Count)
            return Reinforcements[team];
        int rank = (index + 1) / 2;
        return Fleets[team].Moved(new Vector2(index % 2 == 1 ? rank : -rank, -0.3f * rank) * SpawnGap);
    }

    /// <summary>Where a target of a test drive lies on the map.</summary>
    public MapPlace TestTargetPlace(int index)
    {
        var berth = Harbours[0].Berth;
        var target = TestTargets[index];
        return berth.Moved(target.Place) with { Heading = berth.Heading + target.Heading };
    }
}

/// <summary>A place on the water or the land, and the direction in which something there faces.</summary>
public readonly record struct MapPlace(Vector2 Place, float Heading = 0)
{
    public Vector3 Position => Place.AtHeight(0);
    public Quaternion Rotation => Rotations.Euler(0, Heading, 0);

    /// <summary>The place at an offset in metres to the right and ahead of this one.</summary>
    public MapPlace Moved(Vector2 offset) => this with { Place = Place + Turned(offset, Heading) };

    /// <summary>A point of the map in metres to the right and ahead of this place.</summary>
    public Vector2 ToLocal(Vector2 point) => Turned(point - Place, -Heading);

    static Vector2 Turned(Vector2 offset, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Maths.ToRadians);
        return new Vector2(offset.X * cos + offset.Y * sin, offset.Y * cos - offset.X * sin);
    }
}

/// <summary>A hill in the sea with a ragged outline; its peaks reach about its height.</summary>
/// <param name="Form">Replaces the map's own landform.</param>
public sealed record Island(Vector2 Place, float Radius, float Height, int Seed, Landform? Form = null);

/// <summary>A bay cut into the land behind two breakwaters. Its place is the middle of the quay's edge, facing the sea.</summary>
public sealed record Harbour(Vector2 Place, float Heading)
{
    public const float HalfWidth = 42, QuayHalfLength = 24, QuayHeight = 0.9f, TownDepth = 20;

    public MapPlace Quay => new(Place, Heading);

    /// <summary>Where a ship lies in the bay, with its bow towards the exit.</summary>
    public MapPlace Berth => Quay.Moved(new Vector2(0, 24));
}
