/*
 * Shows how a holiday decoration copes when it is built away from the water: an islet is put 20
 * units up and to the side, above a dusk sea, with a fixed camera on the middle of the scene.
 * Everything hangs below the scene's own object.
 */
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Zeph.Events.Holidays;
using Zeph.Gallery.Drawing;
using Zeph.Models.Land;
using Zeph.Physics;

namespace Zeph.Gallery.Port;

[GalleryScene("sea-decoration", "a holiday's decoration, here an islet, which is built in the air and finds the sea of its scene")]
sealed class SeaDecorationScene : GalleryScene
{
    protected override void OnCreated()
    {
        Object.Add(new OceanController { Seascape = Object.Add(new Seascape { Mood = Mood.Load("dusk") }) });
        var camera = new SceneObject("Camera", Object).Add(new Camera { FieldOfView = 40 });
        camera.Transform.Position = new Vector3(0, 14, -70);
        camera.Transform.LookAt(new Vector3(0, 5, 0));

        var decoration = new SceneObject("Decoration", Object);
        decoration.AddIslands(new Island(Vector2.Zero, 20, 9, 3));
        decoration.Transform.Position = new Vector3(30, 20, 0);
        // The attacher comes last, onto a decoration that already has its island and its raised
        // position.
        decoration.Add(new OceanRendererAttacher());
    }
}
