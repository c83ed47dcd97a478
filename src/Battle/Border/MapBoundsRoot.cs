using Zeph.Physics;
using Zeph.Toolbox.Components;

namespace Zeph.Border;

/// <summary>The square in which ships may sail. It gives its corners to the battle world, whose physics keeps them inside.</summary>
public sealed class MapBoundsRoot : Component, ISceneSetting
{
    const float SectorSize = 42;

    public required MapBounds MapBounds { get; init; }

    /// <summary>Half the side of the square.</summary>
    public float Offsets => MapBounds.GameBoundsSize;

    /// <summary>The corners as x and z, clockwise from the north-east.</summary>
    public IReadOnlyList<Vector2> Bounds2d => field ??= [Corner(1, 1), Corner(1, -1), Corner(-1, -1), Corner(-1, 1)];

    public static MapBoundsRoot Build(MapBounds bounds, SceneObject parent)
    {
        var root = new SceneObject("Border", parent).Add(new MapBoundsRoot { MapBounds = bounds });
        root.Object.Add(new MapBorder { Root = root });
        return root;
    }

    /// <summary>Metres to the nearest edge; negative outside.</summary>
    public float DistanceToEdge(Vector3 position)
    {
        var offset = Vector2.Abs((position - Transform.Position).XZ());
        return Offsets - MathF.Max(offset.X, offset.Y);
    }

    public bool CheckPositionInBounds(Vector3 position) => DistanceToEdge(position) >= 0;

    /// <summary>A letter from west to east and a number from south to north, such as "C7".</summary>
    [UnusedByGame]
    public string GetSectorName(Vector3 position)
    {
        var cell = Vector2.Max(((position - Transform.Position).XZ() + new Vector2(Offsets)) / SectorSize, Vector2.Zero);
        char column = (char)Math.Min('A' + (int)cell.X, 'Z');
        return $"{column}{(int)cell.Y}";
    }

    protected override void OnCreated()
    {
        if (World.Current is not { } world)
            return;
        var corners = world.AddBuffer<MapBoundsElement>(world.Create(new MapBoundsData()));
        foreach (var corner in Bounds2d)
            corners.Add(new MapBoundsElement { Bound = corner });
    }

    Vector2 Corner(float east, float north) => Transform.Position.XZ() + new Vector2(east, north) * Offsets;
}
