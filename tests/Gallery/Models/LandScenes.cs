using Zeph.Items;
using Zeph.Models.Land;
using Zeph.Startup;

namespace Zeph.Gallery.Models;

[GalleryScene("islands", "the land of a map from a fleet's start, or an island from near by: --map ID --weather NAME --island SEED")]
sealed class IslandsScene : SeaScene
{
    protected override void OnCreated()
    {
        var map = MapLayout.Load(StartOptions.FindMap(Option("--map") ?? "archipelago", MapLayout.Ids));
        var (eye, sight) = (new Vector3(40, 14, -70), new Vector3(170, 4, 50));
        if (map.Islands.FirstOrDefault(each => $"{each.Seed}" == Option("--island")) is { } island)
        {
            eye = island.Place.AtHeight(5) - Vectors.Forward * island.Radius * 1.3f;
            sight = island.Place.AtHeight(island.Height * 0.4f);
        }

        Open(eye, sight, 46, Option("--weather") ?? map.Mood);
        LandObjects.Build(map, Object, withBodies: false);
        Launch(ShipRoster.Require("velnar"), new Vector3(72, 0, -32), 20, 3);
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
        Launch(ShipRoster.Require("orsundar"), berth.Position, berth.Heading + 25, 0);
    }
}
