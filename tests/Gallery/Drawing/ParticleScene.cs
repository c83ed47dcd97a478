using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Zeph.Gallery.Models;

namespace Zeph.Gallery.Drawing;

[GalleryScene("particles", "stepped particles from a cone and a ball; trails and lines")]
sealed class ParticleScene : SeaScene
{
    SceneObject _Rocket = null!;

    protected override void OnCreated()
    {
        Open(new Vector3(0, 4, -17), new Vector3(0, 3, 0), 46);
        AddBurningCrate(new Vector3(-7, 0.2f, 0));
        AddFountain(new Vector3(0, 0.2f, 0));
        AddSparks(new Vector3(6, 4, 0));

        _Rocket = new SceneObject("Rocket", Object);
        _Rocket.Add(new TrailRenderer
        {
            Look = RibbonLook.Smoke, Time = 3, Width = 1.3f, WidthCurve = Curve.Linear(0, 0.1f, 1, 1),
            Colors = Gradient.Of(new Color(0.7f, 0.7f, 0.7f, 0.9f), new Color(0.7f, 0.7f, 0.7f, 0)),
        });
        _Rocket.Add(new TrailRenderer
        {
            Look = RibbonLook.Glow, Time = 0.25f, Spacing = 0.1f, Width = 0.5f, WidthCurve = Curve.Through((0, 0), (0.12f, 1), (1, 0.3f)),
            Colors = Gradient.Of(new Color(20, 9, 3), Color.Clear),
        });

        var green = new Color(0.2f, 2, 1.4f);
        var arc = Object.Add(new LineRenderer { Width = 0.06f, Colors = Gradient.Of(green.WithAlpha(0.2f), green) });
        arc.Points.AddRange(Enumerable.Range(0, 33).Select(i => new Vector3(2 + i / 4f, 0.3f + i * (32 - i) / 120f, -5 + i / 8f)));
    }

    protected override void OnFrame()
    {
        float angle = (float)App.Clock.GameTime * 1.1f;
        _Rocket.Transform.Position = new Vector3(9 * MathF.Cos(angle), 7 + MathF.Sin(angle), 6 + 5 * MathF.Sin(angle));
    }

    void AddBurningCrate(Vector3 position)
    {
        var crate = Object.AddShape(Meshes.Cube, position, new Vector3(1.6f, 0.8f, 1.6f), new Color(0.06f, 0.05f, 0.04f));
        crate.Object.Add(new ParticleSystem
        {
            Shape = new SphereShape { Radius = 0.7f }, Rate = 70,
            Lifetime = new(2.5f, 4), StartSpeed = 0.2f, StartSize = new(0.7f, 1.1f),
            Acceleration = new Vector3(0.4f, 1.9f, 0), Drag = 0.9f, Spin = new(-25, 25), SizeOverLife = Curve.Linear(0, 0.8f, 1, 3),
            StartColor = Gradient.Of(new Color(0.02f, 0.02f, 0.02f), new Color(0.06f, 0.06f, 0.06f)),
            ColorOverLife = new Gradient(new(0, new(1, 1, 1, 0)), new(0.05f, new(1, 1, 1, 0.7f)), new(1, new(2, 2, 2, 0))),
            GlowOverLife = Curve.Through((0, 9), (0.35f, 0)), HeatOverLife = Curve.Through((0, 1.2f), (0.35f, 0.3f)),
        });
    }

    void AddFountain(Vector3 position)
    {
        var fountain = Object.AddAt("Fountain", position);
        fountain.Transform.Euler = new Vector3(-90, 0, 0);
        fountain.Add(new ParticleSystem
        {
            Shape = new ConeShape { Angle = 11, Radius = 0.1f }, Rate = 320,
            Lifetime = 2, StartSpeed = new(6, 9), StartSize = new(0.1f, 0.3f),
            Acceleration = -Vectors.Up * 9.8f, Stretch = 0.09f, CollisionPlane = new Plane(Vectors.Up, 0),
            SizeOverLife = Curve.Linear(0, 0.7f, 1, 2),
            ColorOverLife = Gradient.Of(new Color(0.8f, 0.84f, 0.87f, 0.6f), new Color(0.8f, 0.84f, 0.87f, 0.1f)),
        });
    }

    void AddSparks(Vector3 position) => Object.AddAt("Sparks", position).Add(new ParticleSystem
    {
        Shape = new SphereShape(), Duration = 0.8f, Bursts = [new(0, 90)],
        Lifetime = new(0.6f, 1.2f), StartSpeed = new(2, 6), StartSize = 0.07f,
        Acceleration = -Vectors.Up * 4, Drag = 1.5f, Look = ParticleLook.Glow, Stretch = 0.12f,
        StartColor = Gradient.Of(new Color(1, 0.3f, 0.06f), new Color(1, 0.6f, 0.2f)), GlowOverLife = Curve.Linear(0, 25, 1, 0),
    });
}
