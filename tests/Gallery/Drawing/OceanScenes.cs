using Vantor.Drawing.Outdoors;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Models.Land;

namespace Zeph.Gallery.Drawing;

[GalleryScene("ocean", "sea and sky at noon: the wake of a turning ship, splashes, surf, a submarine just below")]
[GalleryScene("ocean-dusk", "the same at dusk")]
[GalleryScene("ocean-storm", "the same in a storm")]
sealed class OceanScene : SeaScene
{
    protected override void OnCreated()
    {
        Open(new Vector3(0, 9, -28), new Vector3(-8, 1, 12), 46, SceneName.Split('-').ElementAtOrDefault(1) ?? "clear");
        Launch(ShipRoster.Require("velnar"), new Vector3(-19, 0, -8), heading: 10, speed: 4, turn: 8);
        Launch(ShipRoster.Require("undrelle"), new Vector3(16, 0, -8), heading: -100, speed: 2, depth: 1.6f);
        Object.AddIslands(new Island(new Vector2(-58, 62), 26, 11, 5));
        Repeat(() => Sea.Current!.Splash(new Vector3(-16, 0, 22) + SeededRandom.Shared.InsideUnitSphere() * 6, 3), 0.2f, 1.5f);
    }
}

[GalleryScene("under-water", "a dived submarine, the surface from below, and a hull that passes over")]
sealed class UnderWaterScene : SeaScene
{
    protected override void OnCreated()
    {
        var camera = Open(new Vector3(9, -4.5f, -14), new Vector3(-1, -3.2f, 4), 60);
        var submarine = Launch(ShipRoster.Require("khelmarrow"), Vector3.Zero, heading: 0, speed: 2.5f, depth: 6);
        Launch(ShipRoster.Require("velnar"), new Vector3(-14, 0, 14), heading: 70, speed: 3.5f);
        Object.AddIslands(new Island(new Vector2(-62, 42), 26, 11, 5));

        float lead = submarine.Transform.Position.Z - camera.Transform.Position.Z;
        App.LateFrame += () => camera.Transform.Position = camera.Transform.Position.WithZ(submarine.Transform.Position.Z - lead);
    }
}
