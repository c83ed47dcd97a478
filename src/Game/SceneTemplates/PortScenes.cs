/*
 * Builds the menu scene and the scene for the first ship on the same port map. Both start from
 * Bay, which makes the surroundings, the camera rig and a resting view of the berth, and differ in
 * the rig settings they pass and in the layout and interface they add to the returned root.
 */
using Zeph.Hangar.Bay;

namespace Zeph.SceneTemplates;

/// <summary>The scenes in the home port.</summary>
static class PortScenes
{
    /// <summary>
    /// HeadStart prepares the land of the map with this name, so both must go on using the same
    /// constant.
    /// </summary>
    public const string Map = "port";

    const float FieldOfView = 36;

    [Template("Scenes/Menu")]
    static SceneObject Menu()
    {
        var root = Bay(CameraConfig.Shipped.Menu);
        HangarLayout.Shipped.Build(root);
        root.Add(new EventResourceLoader { Map = MapLayout.Load(Map) });
        // 36 + 14 gives 50 degrees, wider than the resting view.
        var transfer = Outdoors.VirtualCamera("TransferCamera", root, FieldOfView + 14);
        transfer.Enabled = false;
        root.Add(new MMTransferCamera { Camera = transfer, TargetHeight = 7, TargetOffsetMultiplier = 0.045f });
        new MenuScreens(root);
        return root;
    }

    [Template("Scenes/StartShip")]
    static SceneObject StartShip()
    {
        var layout = StartShipLayout.Shipped;
        var root = Bay(CameraConfig.Shipped.StartShip);
        layout.Build(root);
        StartShipUIService.BuildPanels(root);
        StartShipTutorialService.AddSteps(root);
        return root;
    }

    static SceneObject Bay(RigSettings arms)
    {
        // The map needs at least one harbour, because the resting view is placed from the first
        // one's berth.
        var map = MapLayout.Load(Map);
        var root = Outdoors.Around(map, withBodies: false);
        CameraRig.Build(root, arms, map.Terrain.HeightAt);

        // The view until the camera has a ship to follow.
        var berth = map.Harbours[0].Berth;
        new SceneObject("ShowCamera", root).Add(new ShowCamera
        {
            Centre = berth.Place.AtHeight(2),
            Distance = 30,
            Heading = berth.Heading + 142,
            Elevation = 4,
            FieldOfView = FieldOfView,
        });
        return root;
    }
}
