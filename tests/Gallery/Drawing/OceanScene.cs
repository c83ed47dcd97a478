using Vantor.Drawing;
using Vantor.Drawing.Outdoors;

namespace Zeph.Gallery.Drawing;

[GalleryScene("ocean", "sea and sky at noon, with the wake of a turning hull, splashes and a sandbank")]
[GalleryScene("ocean-dusk", "the same at dusk")]
[GalleryScene("ocean-storm", "the same in a storm")]
sealed class OceanScene : GalleryScene
{
    protected override void OnCreated()
    {
        var seascape = Object.Add(new Seascape { Mood = Mood.Load(SceneName.Split('-').ElementAtOrDefault(1) ?? "clear") });
        var camera = new SceneObject("Camera", Object).Add(new Camera { FieldOfView = 46 });
        camera.Transform.SetPose(new Vector3(0, 7, -25), Rotations.Euler(8, -12, 0));

        var boat = new SceneObject("Boat", Object);
        boat.Transform.Position = new Vector3(-16, 0, -8);
        Show(boat, Meshes.Sphere, Vector3.Zero, new Vector3(2.6f, 2.2f, 16), new Color(0.2f, 0.22f, 0.25f));
        Show(boat, Meshes.Cube, new Vector3(0, 1.5f, 1), new Vector3(0.8f, 2, 2.4f), new Color(0.2f, 0.22f, 0.25f));
        boat.Add(new Sailing { Length = 15, Beam = 2.4f, Heading = 15, Turn = 7 });

        var bank = new SceneObject("Sandbank", Object);
        bank.Transform.Position = new Vector3(-45, 0, 45);
        var ground = Meshes.Patch("Sandbank", 64, 64, (u, v) => (Ground(70 * u - 35, 70 * v - 35), Vectors.Up)).RecalculateNormals();
        Show(bank, ground, Vector3.Zero, Vector3.One, new Color(0.36f, 0.295f, 0.195f));
        bank.Add(new Shallows { Radius = 35, Height = (x, z) => Ground(x, z).Y });

        Repeat(() => seascape.Sea.Splash(new Vector3(-16, 0, 12) + SeededRandom.Shared.InsideUnitSphere() * 6, 3), 0.2f, 1.5f);
    }

    static Vector3 Ground(float x, float z) =>
        new(x, 0.2f - (x * x + 2 * z * z) / 260 + 1.2f * Noise.Fractal(x / 14, z / 14, 3), z);

    static void Show(SceneObject parent, Mesh mesh, Vector3 position, Vector3 scale, Color color)
    {
        var shape = new SceneObject(mesh.Name, parent);
        (shape.Transform.LocalPosition, shape.Transform.LocalScale) = (position, scale);
        shape.Add(new MeshRenderer { Mesh = mesh, Material = new Material("Lit") }).Values.Set("_Color", color);
    }
}
