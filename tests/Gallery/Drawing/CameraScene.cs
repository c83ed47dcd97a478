using Vantor.Drawing;
using Vantor.Drawing.Rigs;
using Zeph.Gallery.Models;
using Zeph.Items;

namespace Zeph.Gallery.Drawing;

[GalleryScene("cameras", "a brain that blends every three seconds: from astern to a shaking telescope to the view from above")]
sealed class CameraScene : SeaScene
{
    protected override void OnCreated()
    {
        Open(Vector3.Zero, Vectors.Forward, 60).Object.Add(new RigBrain { BlendSeconds = 1.2f });
        var ship = Launch(ShipRoster.Require("tarrick"), Vector3.Zero, heading: 20, speed: 4, turn: 6).Object;

        var telescope = new PostEffects { Vignette = 1, LensDistortion = 0.25f, ColorFringe = 0.6f };
        RigCamera[] cameras =
        [
            ship.AddAt("Astern", new Vector3(0, 6, -24)).Add(new RigCamera { LookAt = ship.Transform, Priority = 1 }),
            Object.AddAt("Telescope", new Vector3(150, 5, 60))
                .Add(new RigCamera { LookAt = ship.Transform, FieldOfView = 7, NoiseGain = 0.05f, Volume = telescope }),
            ship.AddAt("Above", new Vector3(0, 70, -12)).Add(new RigCamera { LookAt = ship.Transform }),
        ];

        int turns = 1;
        Repeat(() => cameras[turns % cameras.Length].Priority = ++turns, 3, 3);
    }
}
