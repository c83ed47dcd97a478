using Zeph.Models.Land;

namespace Zeph.Gallery.Models;

[GalleryScene("islands", "the land of a map from a fleet's start: --map ID")]
sealed class IslandsScene : SeaScene
{
    protected override void OnCreated()
    {
        var map = MapLayout.Load(Option("--map") ?? "map_1_archipelago");
        Open(new Vector3(40, 14, -70), new Vector3(170, 4, 50), 46, map.Mood);
        LandObjects.Build(map, Object, withBodies: false);
        Launch(ShipCalled("velnar"), new Vector3(72, 0, -32), 20, 3);
    }
}

[GalleryScene("harbour", "the home port with a ship at its berth")]
sealed class HarbourScene : SeaScene
{
    protected override void OnCreated()
    {
        var map = MapLayout.Load("port");
        var berth = map.Harbours[0].Berth;
        Open(berth.Moved(new Vector2(-15, 24)).Place.AtHeight(6), berth.Position + Vector3.UnitY * 2, 42, map.Mood);
        LandObjects.Build(map, Object, withBodies: false);
        Launch(ShipCalled("orsundar"), berth.Position, berth.Heading + 25, 0);
    }
}
