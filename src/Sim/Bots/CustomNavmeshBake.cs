using Vantor.Navigation;
using Zeph.Models.Land;

namespace Zeph.Bots;

/// <summary>The water of a scene on which bots plan their paths. A worker thread bakes it while the scene loads.</summary>
public sealed class CustomNavmeshBake : Component, ISceneSetting
{
    /// <summary>The depth in metres from which a dived submarine is clear of the ground.</summary>
    const float SafeDepth = 13;

    /// <summary>Metres that paths keep from shallower water: a cruiser swings wide of the corners that it steers for.</summary>
    const float Clearance = 11;

    /// <summary>The least width of water between two shores, in metres. In a nook between two islands a ship could not turn.</summary>
    const float MinWidth = 44;

    /// <summary>Metres that paths keep from the border, which begins to turn a ship away before it is reached.</summary>
    const float BorderMargin = 40;

    public required MapLayout Map { get; init; }

    /// <summary>Null until it is baked.</summary>
    public NavigationMesh? Mesh { get; private set; }

    public static NavigationMesh Bake(MapLayout map)
    {
        float reach = map.Size / 2 - BorderMargin;
        Vector2[] area = [new(reach, reach), new(-reach, reach), new(-reach, -reach), new(reach, -reach)];

        // A ship that has strayed into a harbour has no room to turn in it.
        return NavigationMesh.Bake(area, [.. Coastlines.Of(map, height: -SafeDepth), .. Coastlines.OfHarbours(map)], Clearance, MinWidth);
    }

    protected override void OnCreated()
    {
        var baking = App.Workers.Run(() => Bake(Map));
        baking.Then(() => Mesh = baking.Result);
    }
}
