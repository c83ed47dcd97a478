using Vantor.Drawing;

namespace Zeph.Gallery.Drawing;

[GalleryScene("light", "plain shapes in the sun: roughness, shadows, glow, a mirrored object, a second camera, debug lines")]
sealed class LightScene : GalleryScene
{
    protected override void OnCreated()
    {
        var camera = new SceneObject("Camera", Object).Add(new Camera());
        camera.Transform.Position = new Vector3(0, 4, -10);
        camera.Transform.LookAt(Vector3.UnitY);
        new SceneObject("Sun", Object).Add(new Light()).Transform.Euler = new Vector3(42, 60, 0);
        Object.Add(new PostVolume { Effects = new PostEffects { Bloom = 0.06f, Vignette = 0.3f } });

        Show(Meshes.Plane, Vector3.Zero, new Vector3(30), Paint(new Color(0.2f, 0.2f, 0.2f)));
        for (int i = 0; i < 5; i++)
            Show(Meshes.Sphere, new Vector3(1.6f * i - 3.2f, 0.6f, -2), new Vector3(1.2f), Paint(new Color(0.04f, 0.12f, 0.3f), 0.15f + 0.2f * i));
        Show(Meshes.Cube, new Vector3(-4.5f, 1, 2), new Vector3(2), Paint(new Color(0.35f, 0.08f, 0.03f)));
        Show(Meshes.Cube, new Vector3(4.5f, 1, 2), new Vector3(-2, 2, 2), Paint(new Color(0.08f, 0.25f, 0.05f)));

        var lamp = Paint(Color.Black);
        lamp.Set("_Glow", new Vector3(12, 5, 1));
        Show(Meshes.Sphere, new Vector3(4.5f, 2.3f, 2), new Vector3(0.6f), lamp);

        var above = new SceneObject("From above", Object).Add(new Camera { Target = new RenderTarget(512, 288, TextureFormat.Srgba8) });
        (above.OrthographicSize, above.Layers) = (4, 1);
        above.Transform.SetPose(new Vector3(0, 12, 0), Rotations.Euler(90, 0, 0));
        var screen = new Material("Unlit");
        screen.Set("_Texture", above.Target!.Texture);
        Show(Meshes.Quad, new Vector3(0, 2, 4), new Vector3(5.3f, 3, 1), screen).Layer = 1;
    }

    protected override void OnFrame()
    {
        var lines = App.Graphics.DebugLines;
        lines.Box(Bounds.Around(new Vector3(-4.5f, 1, 2), new Vector3(2.2f)), Color.White);
        lines.Circle(new Vector3(0, 0, -2), 1, new Color(1, 1, 0));
        lines.Arrow(Vector3.Zero, Vectors.Right * 2, new Color(1, 0, 0));
    }

    static Material Paint(Color color, float roughness = 0.7f)
    {
        var material = new Material("Lit");
        material.Set("_Color", color);
        material.Set("_Roughness", roughness);
        return material;
    }

    SceneObject Show(Mesh mesh, Vector3 position, Vector3 scale, Material material)
    {
        var shape = new SceneObject(mesh.Name, Object);
        (shape.Transform.Position, shape.Transform.LocalScale) = (position, scale);
        shape.Add(new MeshRenderer { Mesh = mesh, Material = material });
        return shape;
    }
}
