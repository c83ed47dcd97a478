using Vantor.Bodies;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Vantor.Tests.Bodies;

namespace Zeph.Gallery.Entities;

[GalleryScene("bodies", "crates fall on a rock and float off; contacts are red, a turning ray is yellow")]
sealed class BodiesScene : GalleryScene
{
    const uint Crate = 1, Rock = 2;

    readonly World _World = new("Bodies");

    protected override void OnCreated()
    {
        var sea = Object.Add(new Seascape { Mood = Mood.Load("clear") }).Sea;
        var camera = new SceneObject("Camera", Object).Add(new Camera { FieldOfView = 46 });
        camera.Transform.SetPose(new Vector3(0, 13, -30), Rotations.Euler(20, 0, 0));

        World.Current = _World;
        _World.Systems.Add(new FloatingBoxes((point, _) => sea.HeightAt(point)), Phase.Fixed);
        _World.Systems.Add(new BodySystem(), Phase.Fixed);
        _World.Run();
        new Template("Bodies", Build).Instantiate(Object);
    }

    protected override void OnLateFrame()
    {
        var lines = App.Graphics.DebugLines;
        foreach (var contact in _World.Bodies.Contacts)
            lines.Arrow(contact.Point, contact.Normal, new Color(1, 0, 0));

        var from = Rotations.Euler(0, 120 + (float)_World.ElapsedTime * 20, 0).Rotate(new Vector3(0, 6, 25));
        if (!_World.Bodies.CastRay(from, Vector3.Zero, CollisionFilter.Everything, out var hit))
            return;

        lines.Line(from, hit.Point, new Color(1, 1, 0));
        lines.Arrow(hit.Point, hit.Normal * 2, Color.White);
    }

    protected override void OnDestroyed() => _World.Dispose();

    static SceneObject Build()
    {
        var root = new SceneObject("Bodies");
        var ground = Meshes.Patch("Rock", 24, 24, (u, v) => Ground(24 * u - 12, 24 * v - 12));
        Show(root, ground, new Color(0.16f, 0.15f, 0.13f))
            .Add(new ColliderAuthoring { Shape = ColliderShape.Mesh(ground.Positions, ground.Indices), Filter = new(Rock) });

        var random = new SeededRandom(4);
        for (var i = 0; i < 30; i++)
        {
            var crate = new SceneObject("Crate", root);
            crate.Transform.SetPose((random.InsideUnitCircle() * 13).AtHeight(8 + i), Rotations.Euler(random.InsideUnitSphere() * 90));
            crate.Add(new ColliderAuthoring { Shape = ColliderShape.Box(FloatingBoxes.Size), Filter = new(Crate) });
            crate.Add(new BodyAuthoring { Mass = 100, AngularDamping = 0.5f });
            Show(crate, Meshes.Cube, Color.Lerp(new Color(0.4f, 0.08f, 0.03f), new Color(0.45f, 0.3f, 0.08f), random.NextFloat()))
                .Transform.LocalScale = FloatingBoxes.Size;
        }

        return root;
    }

    static (Vector3 Position, Vector3 Normal) Ground(float x, float z)
    {
        const float Near = 0.1f;
        var here = At(x, z);
        return (here, Vector3.Cross(At(x, z + Near) - here, At(x + Near, z) - here).Normalized());

        static Vector3 At(float x, float z) => new(x, 3.5f - MathF.Sqrt(x * x + z * z + 1) * 0.7f + 2 * Noise.Perlin(x / 4, z / 4), z);
    }

    static SceneObject Show(SceneObject parent, Mesh mesh, Color color)
    {
        var shape = new SceneObject(mesh.Name, parent);
        shape.Add(new MeshRenderer { Mesh = mesh, Material = new Material("Lit") }).Values.Set("_Color", color);
        return shape;
    }
}
