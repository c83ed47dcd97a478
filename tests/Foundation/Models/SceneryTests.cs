/*
 * Checks the things that dress up a map: beams of light, ice, islands, landmarks and whatever
 * floats. The Bake tests need no app, as they look only at the returned geometry. The drawing
 * tests build land with LandObjects and step the app until IsReady, since the meshes are not there
 * at once. The buoyancy tests create the App first, then a sea through CreateSea, and step the app
 * until the body has settled.
 */
using ObjectScatter;
using Old;
using Quill.Models.Lights;
using Vantor.Bodies;
using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Models.Floating;
using Zeph.Models.Land;

namespace Zeph.Tests.Models;

public class SceneryTests
{
    [Fact]
    public void A_cone_of_light_ends_on_what_it_falls_on()
    {
        var light = new VolumetricLightRoundSettings { RadiusBottom = 1 };
        var free = new VolumetricLightRound(light).Bake(Matrix4x4.Identity, null);
        // Seven points along each of 26 rays on two faces make 364 vertices. The last ray closes a
        // ring of 25 sides, which gives 25 * 6 * 2 * 2 = 600 triangles.
        Assert.Equal((364, 600), (free.VertexCount, free.TriangleCount));
        Assert.Equal(0, free.Uv0[6].Y, 0.001f);

        // Each ray hits halfway, so the cone stops at 5 of its 10 m. Its fade still stands at 0.5
        // there instead of running out.
        GroundCast wall = (from, to, _) => new GroundHit((from + to) / 2, -Vectors.Forward, GroundLayers.Ground);
        var cut = new VolumetricLightRound(light).Bake(Matrix4x4.Identity, wall);
        Assert.Equal((1f, 0.5f), (cut.Uv0[0].Y, cut.Uv0[6].Y));
        Assert.Equal((0f, 5f), (cut.Colors[6].R, cut.Positions[6].Z));
        Assert.Equal(cut.Normals[0], -cut.Normals[cut.VertexCount / 2]);
    }

    [Fact]
    public void A_square_beam_has_rays_in_proportion_to_its_sides()
    {
        var beam = new VolumetricLightSquare(new VolumetricLightSquareSettings { AspectRatio = 2.5f }).Bake(Matrix4x4.Identity, null);
        // Sides of 12 and 5 rays come near the ratio of 2.5, and one more ray closes the ring.
        Assert.Equal((12 + 5 + 12 + 5 + 1) * 7 * 2, beam.VertexCount);
    }

    [Fact]
    public void A_searchlight_starts_in_the_middle_of_its_sector_and_turns_back_at_the_ends()
    {
        using var app = new App();
        var light = new SceneObject("Light");
        light.Transform.LocalEuler = new Vector3(0, 90, 0);
        light.Add(new RotationSectorTransform { Speed = new Vector3(0, 30, 0) });

        // Half a second at 30 degrees a second is 15 degrees, so the light turns round 30 degrees
        // to either side of the 90 it started at.
        foreach (float heading in (float[])[105, 120, 105, 90, 75, 60, 75])
        {
            app.RunFor(0.5);
            Assert.InRange(light.Transform.LocalEuler.Y, heading - 3, heading + 3);
        }
    }

    [Fact]
    public void Ice_clings_to_the_shore_and_breaks_up_further_out()
    {
        GroundCast shore = (_, to, _) => new GroundHit(new Vector3(50, 0, 0), Vectors.Up, GroundLayers.Ground);
        var edge = new IceEdgeGenerator { ValidDistance = 5, MaxSeparationDistance = 6, SeparationPositionOffset = 2 };
        // The shore is at X 50 for each ray, so the points lie 1, 4 and 8 m from it: the first
        // stays in place, the last breaks loose.
        var ice = edge.Bake([new(51, 0), new(54, 0), new(58, 0)], shore, island: default, level: 0);

        Assert.Equal(2 * (1 + 3 * 9), ice.VertexCount);
        Assert.Equal((new Vector4(51, 0, 0, 0), 0f), (ice.Uv1[0], ice.Colors[0].R));
        Assert.True(ice.Uv1[^1].X > 55 && ice.Colors[^1].R > 0.4f, "The outer floe has not drifted off.");
    }

    [Fact]
    public void Only_the_visible_part_of_a_nearby_island_is_drawn()
    {
        const int OtherTriangles = 50;
        var map = new MapLayout { Name = "Holm", Size = 500, Depth = 20, Mood = "", Islands = [new Island(default, 30, 8, 3)] };
        using var app = new App(new AppOptions { HasScenery = true, Quality = Quality.MaxLevel });
        var land = LandObjects.Build(map, withBodies: false);
        Assert.True(app.RunUntil(() => LandObjects.IsReady(land)));
        var model = new IslandModel(map.Terrain, map.Islands[0]);
        int whole = model.Ground.TriangleCount + model.Plants.Near.TriangleCount;
        var camera = new SceneObject("Camera").Add(new Camera());

        // From 150 m away the whole island is ahead. From its middle a part lies behind the
        // camera, and skipping that must save at least half of the triangles.
        Assert.InRange(TrianglesFrom(new Vector3(0, 20, -150)), whole, whole + OtherTriangles);
        Assert.InRange(TrianglesFrom(new Vector3(0, 20, 0)), whole / 20, whole / 2);

        long TrianglesFrom(Vector3 place)
        {
            camera.Transform.Position = place;
            app.Graphics.Draw();
            return app.Graphics.Counters.Triangles;
        }
    }

    [Fact]
    public void Everything_that_maps_can_name_has_a_shape()
    {
        var place = new Vector2(20, 0);
        // Enum.GetValues puts each landmark, float and prop on the map, so a form added later is
        // tested without a change here.
        var map = new MapLayout
        {
            Name = "Fair", Size = 500, Depth = 20, Mood = "", Islands = [new Island(default, 30, 8, 3)],
            Landmarks = [.. Enum.GetValues<LandmarkForm>().Select(form => new Landmark(form, place))],
            Floats = [.. Enum.GetValues<FloatForm>().Select(form => new FloatingProp(form, new Vector2(100, 0)))],
            Scatters =
            [
                .. Enum.GetValues<Prop>().Select(prop => new ScatterSetup(
                    new ObjectScatterCircle { Place = default, Radius = 4 }, [new RandomSpreading(), new ProjectOnColliders()], [prop])),
            ],
            Arches = [new Arch(default, 0, Span: 40, Height: 12, Thickness: 6, Seed: 1)],
            IceEdge = new IceEdgeGenerator(),
        };
        using var app = new App(new AppOptions { HasScenery = true });
        var land = LandObjects.Build(map, withBodies: false);
        while (!LandObjects.IsReady(land))
            app.Step();

        var renderers = land.FindAll<MeshRenderer>(Scope.Descendants).Where(renderer => renderer.Mesh is not null).ToList();
        Assert.True(renderers.Count > map.Landmarks.Count + map.Floats.Count);
        Assert.All(renderers, renderer => Assert.True(
            renderer.Mesh!.TriangleCount > 0 && renderer.Mesh.Bounds.Size.Length() is > 0 and < 400,
            $"{renderer} draws {renderer.Mesh.Bounds}."));
    }

    [Fact]
    public void A_buoy_rides_the_water_and_comes_back_to_its_chain()
    {
        using var app = new App();
        using var world = CreateSea();
        var buoy = LayBuoy(app, new Vector2(20, 0));
        // Starts the buoy 20 m away from where it was laid and 3 m up. After 2400 steps it has to
        // be back within 8 m of X 20.
        world.Get<TransformData>(buoy).Position = new Vector3(40, 3, 0);
        app.Step(40 * 60);

        var place = world.Get<TransformData>(buoy);
        Assert.InRange(place.Position.Y, -0.3f, 0.3f);
        Assert.InRange(place.Position.X, 12, 28);
        Assert.True(place.Rotation.Up().Y > 0.98f, "The buoy lies on its side.");
    }

    [Fact]
    public void A_buoy_far_from_the_camera_lies_flat_on_calm_water_until_the_camera_comes_near()
    {
        using var app = new App();
        using var world = CreateSea();
        var buoy = LayBuoy(app, new Vector2(20, 0));
        // The upward speed would lift a simulated buoy, so a height of 0 after 60 steps shows that
        // its motion is put aside while the camera is 380 m off.
        world.Get<BodyVelocity>(buoy).Linear = new Vector3(1, 2, 0);
        var eye = new SceneObject("Eye").Add(new Camera());
        eye.Transform.Position = new Vector3(400, 10, 0);
        app.Step(60);
        Assert.Equal(0, world.Get<TransformData>(buoy).Position.Y, 0.001f);

        eye.Transform.Position = new Vector3(30, 10, 0);
        app.Step();
        Assert.Equal(1, world.Get<BodyData>(buoy).GravityFactor);
    }

    [Fact]
    public void A_volume_set_by_hand_decides_how_high_a_body_floats()
    {
        using var app = new App();
        using var world = CreateSea();
        var cork = new SceneObject("Cork");
        cork.Add(new ColliderAuthoring { Shape = ColliderShape.Box(Vector3.One), Filter = CollisionFilter.Everything });
        cork.Add(new BodyAuthoring { Mass = 1, LinearDamping = 1 });
        new SceneObject("Sensor", cork).Add(new BuoyancySensor());
        // The box itself has a volume of 1, so the height it settles at tells whether the 0.04 set
        // by hand is used.
        cork.Add(new BuoyancyController { UseManualVolume = true, Volume = 0.04f });
        app.RunFor(20);
        Assert.Equal(0.25f, cork.Transform.Position.Y, 0.02f);
    }

    /// <summary>
    /// Makes the new world current, so that what is built next lands in it, and gives it the system
    /// that moves bodies. The caller disposes of it.
    /// </summary>
    static World CreateSea()
    {
        var world = new World("Sea");
        World.Current = world;
        world.Systems.Add(new BodySystem(), Phase.Fixed);
        world.Run();
        return world;
    }

    /// <summary>
    /// Needs a current world from CreateSea. One step has to pass before the scene object's entity
    /// is read.
    /// </summary>
    static Entity LayBuoy(App app, Vector2 place)
    {
        var buoy = new FloatingProp(FloatForm.Buoy, place).Build(new SceneObject("Map"), withBody: true);
        app.Step();
        return buoy.Get<SceneEntity>()!.Entity;
    }
}
