using Vantor.Drawing;

namespace Zeph.Gallery.Drawing;

[GalleryScene("light", "plain shapes in the sun: roughness, shadows, glow, a mirrored object, a second camera, debug lines")]
[GalleryScene("light-lens", "the same through a volume: blur, distortion, colour fringe, vignette")]
[GalleryScene("light-normals", "the normals of the same scene, as passes can read them")]
[GalleryScene("light-motion", "the same smeared by a filter along the camera's swing; the screen holds one picture, drawn at the start")]
sealed class LightScene : GalleryScene
{
    protected override void OnCreated()
    {
        var camera = Object.AddAt("Camera", new Vector3(0, 4, -10)).Add<Camera>();
        camera.Transform.LookAt(Vectors.Up);
        new SceneObject("Sun", Object).Add(new Light()).Transform.Euler = new Vector3(42, 60, 0);
        Object.Add(new PostVolume { Effects = new PostEffects { Bloom = 0.06f, Vignette = 0.3f } });

        Object.AddShape(Meshes.Plane, Vector3.Zero, new Vector3(30), new Color(0.12f, 0.12f, 0.12f));
        for (int i = 0; i < 5; i++)
        {
            var ball = Object.AddShape(Meshes.Sphere, new(1.6f * i - 3.2f, 0.6f, -2), new(1.2f), new Color(0.04f, 0.12f, 0.3f));
            ball.Values.Set("_Roughness", 0.15f + 0.2f * i);
        }

        Object.AddShape(Meshes.Cube, new Vector3(-4.5f, 1, 2), new Vector3(2), new Color(0.35f, 0.08f, 0.03f));
        Object.AddShape(Meshes.Cube, new Vector3(4.5f, 1, 2), new Vector3(-2, 2, 2), new Color(0.08f, 0.25f, 0.05f));
        Object.AddShape(Meshes.Sphere, new Vector3(4.5f, 2.3f, 2), new Vector3(0.6f), Color.Black)
            .Values.Set("_Glow", new Vector3(12, 5, 1));
        var fromAbove = AddScreen();

        if (SceneName == "light-lens")
            Object.Add(new PostVolume { Effects = new PostEffects { Blur = 0.7f, LensDistortion = 0.4f, ColorFringe = 1, Vignette = 1 } });
        if (SceneName == "light-normals")
            camera.Passes.Add(new DrawPass("Normals", PassEvent.AfterPostProcessing, ShowNormals) { Reads = CameraReads.Normals });
        if (SceneName == "light-motion")
        {
            fromAbove.Enabled = false;
            fromAbove.DrawNow();
            Smear(camera);
        }
    }

    protected override void OnFrame()
    {
        var lines = App.Graphics.DebugLines;
        lines.Box(Bounds.Around(new Vector3(-4.5f, 1, 2), new Vector3(2.2f)), Color.White);
        lines.Circle(new Vector3(0, 0, -2), 1, new Color(1, 1, 0));
        lines.Arrow(Vector3.Zero, Vectors.Right * 2, new Color(1, 0, 0));
    }

    static void ShowNormals(CommandList commands, CameraView view)
    {
        var picture = new Material("Unlit") { State = new RasterState(CullMode.Off, BlendMode.Off, DepthMode.Off) };
        picture.Set("_Texture", commands.Globals.GetTexture("_CameraNormals"));
        picture.Set("_Color", new Color(1, 1, -1));
        picture.Set("_ViewProjection", Matrix4x4.Identity);
        commands.DrawMesh(Meshes.Quad, Matrix4x4.CreateScale(2), picture);
    }

    void Smear(Camera camera)
    {
        const float DegreesPerSecond = 100;
        var smear = new Material("Post/Smear");
        new ShaderVariantCollection { Variants = ["Post/Smear"] }.WarmUp();
        camera.Passes.Add(new DrawPass("Smear", PassEvent.PostProcessing, (commands, view) => view.Filter(commands, smear))
        {
            Reads = CameraReads.Motion,
        });
        Repeat(() => camera.Transform.Euler = camera.Transform.Euler.WithY(Swing()), first: 0, every: 0);

        float Swing() => Maths.Repeat((float)App.Clock.GameTime * DegreesPerSecond, 40) - 20;
    }

    Camera AddScreen()
    {
        var target = new RenderTarget(512, 288, TextureFormat.Srgba8);
        var above = Object.AddAt("From above", new Vector3(0, 12, 0));
        above.Transform.Euler = new Vector3(90, 0, 0);
        var camera = above.Add(new Camera { Target = target, FieldOfView = 37, Layers = 1, PostProcessing = false });

        var screen = Object.AddShape(Meshes.Quad, new Vector3(0, 2, 4), new Vector3(5.3f, 3, 1), Color.White);
        screen.Material = new Material("Unlit");
        screen.Object.Layer = 1;
        screen.Values.Set("_Texture", target.Texture);
        return camera;
    }
}
