namespace Zeph.SceneTemplates;

/// <summary>The scenes in the home port.</summary>
static class PortScenes
{
    public const string Map = "port";

    const float FieldOfView = 36;

    [Template("Scenes/Menu")]
    static SceneObject Menu()
    {
        var (root, ship, _) = Bay(CameraConfig.Shipped.Menu);
        var transfer = Outdoors.VirtualCamera("TransferCamera", root, FieldOfView + 14);
        transfer.Enabled = false;
        root.Add(new MMTransferCamera
        {
            Camera = transfer,
            Subject = ship.LookPoint,
            TargetHeight = 7,
            TargetOffsetMultiplier = 0.045f,
        });
        ship.Camera.TurnBy(MenuScreens.Build(root).Harbour);
        return root;
    }

    [Template("Scenes/StartShip")]
    static SceneObject StartShip()
    {
        var (root, ship, map) = Bay(CameraConfig.Shipped.StartShip);
        LookoutScreen.Build(root, map, ship.Camera);
        return root;
    }

    static (SceneObject Root, PortShip Ship, MapLayout Map) Bay(RigSettings arms)
    {
        var map = MapLayout.Load(Map);
        var root = Outdoors.Around(map, withBodies: false);
        CameraRig.Build(root, arms, map.Terrain.HeightAt);
        var anchorage = map.Harbours[0].Berth.Moved(new Vector2(0, 2));
        var camera = new SceneObject("ShowCamera", root)
            .Add(new ShowCamera { Distance = 30, Heading = anchorage.Heading + 142, Elevation = 4, FieldOfView = FieldOfView });
        return (root, PortShip.Build(root, anchorage with { Heading = anchorage.Heading + 26 }, camera), map);
    }
}
