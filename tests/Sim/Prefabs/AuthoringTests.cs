using Vantor.Entities;

namespace Zeph.Tests.Prefabs;

/// <summary>Converters that no shipped template shows.</summary>
public sealed class AuthoringTests : IDisposable
{
    readonly App _App = new();
    readonly World _World = new();

    public void Dispose()
    {
        _World.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void A_sea_that_joins_a_running_scene_brings_all_its_waves()
    {
        World.Current = _World;
        OceanAuthoring.Build([new(0.12f, 14, 2, 0.08f, Heading: 0), new(0.09f, 9, 1.7f, 0.08f, Heading: 35)]);

        var waves = _World.Buffer<WaveDriver>(_World.SingletonEntity<Ocean>());
        Assert.Equal((2, 0.09f), (waves.Count, waves[1].Amplitude));
        Assert.Equal(35, waves[1].Direction.Heading(), 0.01);
    }

    [Theory]
    [InlineData(0.5f, 64)]
    [InlineData(0.1f, 16)]
    public void Sensors_lie_on_the_skin_of_the_hull_in_a_ring(float density, int count)
    {
        var hull = new SceneObject("hull");
        new BuoyancySensorsGenerator { Length = 40, HalfWidth = z => MathF.Abs(z) <= 20 ? 3 : 0, Density = density }.Bake(hull);

        Assert.Equal(count, hull.Children.Count);
        Vector3[] quarters = [new(0, 0, 20), new(3, 0, 0), new(0, 0, -20), new(-3, 0, 0)];
        foreach (var (index, expected) in quarters.Index())
            Assert.Equal(0, Vector3.Distance(expected, hull.Children[index * count / 4].Transform.LocalPosition), 0.01);
    }

    [Theory]
    [InlineData(0.2f, 6)]
    [InlineData(0, 1)]
    [InlineData(2, 1)]
    public void A_landing_track_lies_on_the_ground_and_knows_its_zone(float sampleOffset, int stepCount)
    {
        var zone = Bake(root =>
        {
            root.Add(new LandingZoneAuthoring { Index = 7 });
            var point = new SceneObject("point", root).Add(new LandingPointAuthoring { Name = "A" }).Object;
            new SceneObject("track", point).Add(new LandingPointTrackAuthoring
            {
                Track = share => new Vector3(10 * share, 0, 0),
                Ground = place => place.X > 5 ? (place.WithY(2), Vectors.Up) : null,
                SampleOffset = sampleOffset,
                FinalRotation = point,
                HelicopterLandingPoint = new SceneObject("pad", point) { Transform = { LocalPosition = new Vector3(20, 0, 0) } },
            });
        });

        var point = Assert.Single(_World.Buffer<LandingPointElement>(zone)).Entity;
        var track = Assert.Single(_World.Buffer<LandingPointTrack>(point)).Track;
        var steps = _World.Buffer<LandingPointTrackStep>(track);
        Assert.Equal((7, TeamData.NoTeam), (_World.Get<LandingPointData>(point).LandingZoneId, _World.Get<LandingPointData>(point).TeamId));
        Assert.Equal((stepCount, new Vector3(10, 2, 0)), (steps.Count, steps[^1].Position));
        Assert.Equal(-1, _World.Get<HelicopterLandingPointData>(track).Rotation.Forward().X, 1e-4);
    }

    [Fact]
    public void Shuffled_muzzles_have_the_same_order_in_every_world()
    {
        var template = new Template("Test/launcher", () =>
        {
            var root = new SceneObject("launcher");
            for (int index = 0; index < 8; index++)
                new SceneObject("muzzle", root) { Transform = { LocalPosition = new Vector3(index, 0, 0) } }.Add<ShootPivotDataAuthoring>();
            return root.Add(new ShootPivotsDataAuthoring { RandomSortOrder = true }).Object;
        });
        using var other = new World();

        Assert.Equal(Order(_World), Order(other));
        Assert.NotEqual(Order(_World).Order(), Order(_World));

        IEnumerable<float> Order(World world) =>
            world.Buffer<ShootPivotElement>(world.Prototypes.Get(template))
                .Select(pivot => world.Get<TransformData>(pivot.Entity).Position.X);
    }

    [Fact]
    public void A_sockets_settings_replace_the_usual_values()
    {
        var layout = _World.Get<SpawnSocketItemData>(Bake(root =>
        {
            var set = new SceneObject("set", root);
            set.Add<ShowDeckStateAuthoring>();
            set.Add(new SocketViewCountAuthoring { MaxViewCount = 3 });
            set.Add(new SocketCameraDataAuthoring { CameraAngleY = 5 });
            root.Add(new SpawnSocketItemDataAuthoring { Sockets = [new SceneObject("plain", root), set] });
        }));

        Assert.Equal([true, false], layout.ShowDeckState);
        Assert.Equal([-1, 3], layout.SocketViewMaxCount);
        Assert.Equal([20, 5], layout.SocketCameraViewAngleY);
    }

    Entity Bake(Action<SceneObject> fill) => _World.Prototypes.Get(Zeph.Prefabs.PrefabParts.Prefab("Test/thing", fill));
}
