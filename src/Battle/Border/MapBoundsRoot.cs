using Vantor.Entities;
using Zeph.Physics;
using Zeph.Toolbox.Components;

namespace Zeph.Border;

/// <summary>The square in which ships may sail. It gives its corners to the battle world, whose physics keeps them inside.</summary>
public sealed class MapBoundsRoot : Component, ISceneSetting
{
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
    public float RoomAt(Vector3 position)
    {
        var offset = Vector2.Abs((position - Transform.Position).XZ());
        return Offsets - MathF.Max(offset.X, offset.Y);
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
