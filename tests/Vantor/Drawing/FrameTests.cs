/*
 * Draws frames through App.Graphics and checks what was drawn, in which order and at what cost.
 * Probe and Pass create renderers and passes that write their names into _Drawn instead of
 * drawing, so the order of that list is the order within the frame. Other tests read the draw call
 * counters, or compare the camera's and the volumes' arithmetic with values worked out by hand.
 * _Drawn is not cleared between frames, so it is compared after the first draw.
 */
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;
using Vantor.Interface;

namespace Vantor.Tests.Drawing;

/// <summary>The frame graph without a window: all passes run, and their commands are counted.</summary>
public sealed class FrameTests : IDisposable
{
    readonly App _App = new(new AppOptions { Quality = 0 });
    readonly Camera _Camera = new SceneObject("Camera").Add<Camera>();
    readonly List<string> _Drawn = [];

    public void Dispose() => _App.Dispose();

    [Fact]
    public void Passes_run_by_event_then_as_added_and_one_that_throws_stops_no_other()
    {
        using var log = new StrictLog();
        // The camera's passes are added before those of Graphics, yet "own" is expected after
        // "first" and "second": within one event, the passes of Graphics come before the camera's.
        _Camera.Passes.AddRange(Pass("own", PassEvent.AfterOpaques), Pass("early", PassEvent.BeforeOpaques));
        _App.Graphics.Passes.AddRange(
            Pass("end", PassEvent.End), Pass("first", PassEvent.AfterOpaques), Pass("second", PassEvent.AfterOpaques));
        _App.Graphics.Passes.Add(new DrawPass("Broken", PassEvent.Start, (_, _) => throw new InvalidOperationException("no")));
        _App.Graphics.Overlay += _ => _Drawn.Add("overlay");
        Probe("solid", "Lit", z: 5);

        _App.Graphics.Draw();
        Assert.Equal(["early", "solid", "first", "second", "own", "end", "overlay"], _Drawn);
        // The broken pass throws again in this second frame, but its error must appear in the log
        // only once.
        _App.Graphics.Draw();
        Assert.Equal(["Drawing pass 'Broken': no"], log.Errors);
    }

    [Fact]
    public void Draws_what_is_in_sight_solids_first_and_glass_from_far_to_near()
    {
        // The near glass is created before the far one, so the expected order can only come from
        // sorting by distance. Each probe below "solid" fails exactly one condition for being
        // drawn.
        Probe("near glass", "Unlit", z: 5);
        Probe("far glass", "Unlit", z: 50);
        Probe("solid", "Lit", z: 20);
        Probe("behind", "Lit", z: -5);
        Probe("too far", "Lit", z: 30).MaxDetailDistances = 0.5f;
        Probe("other layer", "Lit", z: 5).Object.Layer = 3;
        Probe("off", "Lit", z: 5).Object.Active = false;
        Probe("no material", "Lit", z: 5).Material = null;
        // All layer bits are set except bit 3, which hides only the probe on layer 3.
        _Camera.Layers = ~(1u << 3);

        _App.Graphics.Draw();
        Assert.Equal(["solid", "far glass", "near glass"], _Drawn);
    }

    [Fact]
    public void An_idle_frame_outdoors_with_an_interface_allocates_nothing()
    {
        new SceneObject("Weather").Add(new Seascape { Mood = Mood.Load("storm") });
        new SceneObject("Crate").Add(new MeshRenderer { Mesh = Meshes.Cube, Material = new Material("Lit") });
        Ui.Screen("Screen").Panel().AsColumn().Button("Go", () => { });
        _App.Graphics.Quality = Quality.Of(Quality.MaxLevel);
        _App.Sound.Listener = _Camera.Transform;

        // The first frames may allocate while buffers and caches fill. Only the frames after them
        // are measured.
        Run(frames: 60);
        Assert.Equal(0, Garbage.OfEvery(() => Run(frames: 10)));

        void Run(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                _App.Step();
                _App.Graphics.Draw();
            }
        }
    }

    [Fact]
    public void Effects_of_one_material_share_one_draw()
    {
        _App.Graphics.Draw();
        // What a frame costs without effects is taken off the result. Forty effects, twenty
        // particle systems and twenty lines at different depths, may then add only two draws.
        int empty = _App.Graphics.Counters.DrawCalls;
        for (int i = 0; i < 20; i++)
        {
            var effect = new SceneObject("Effect");
            effect.Transform.Position = new Vector3(0, 0, 10 + i);
            effect.Add(new ParticleSystem()).Emit(5);
            effect.Add(new LineRenderer { Points = { Vector3.Zero, Vector3.One } });
        }

        _App.Graphics.Draw();
        Assert.Equal(empty + 2, _App.Graphics.Counters.DrawCalls);
    }

    [Fact]
    public void A_mesh_whose_indices_point_past_its_data_is_not_drawn()
    {
        using var log = new StrictLog();
        // Three positions allow the indices 0 to 2, so 3 is the first one past the end.
        var mesh = new Mesh { Name = "Torn" }.SetPositions([Vector3.Zero, Vector3.UnitX, Vector3.UnitY]).SetIndices([0, 1, 3]);
        var commands = new CommandList();
        commands.DrawMesh(mesh, Matrix4x4.Identity, new Material("Lit"));
        Assert.Equal(0, commands.Counters.DrawCalls);
        Assert.Contains("'Torn'", Assert.Single(log.Errors));
    }

    [Fact]
    public void Viewport_points_agree_with_the_matrices_and_right_is_right()
    {
        // The pose is shifted, pitched and turned so that a swapped axis or matrix order would
        // show. The point lies 4 to the right, 2 up and 30 ahead as the camera sees it, hence
        // right of and above the middle.
        _Camera.Transform.SetPose(new Vector3(3, 8, -2), Rotations.Euler(15, 70, 0));
        var point = _Camera.Transform.TransformPoint(new Vector3(4, 2, 30));

        var viewport = _Camera.WorldToViewport(point);
        // Vectors are rows here, so the view matrix stands before the projection. Dividing by W
        // gives -1 to 1, and halving and adding 0.5 gives 0 to 1: 0.2 becomes 0.6.
        var clip = Vector4.Transform(new Vector4(point, 1), _Camera.ViewMatrix * _Camera.ProjectionMatrix);
        Assert.True(viewport is { X: > 0.5f, Y: > 0.5f });
        Assert.Equal(0, Vector2.Distance(viewport.AsVector2(), clip.AsVector2() / clip.W / 2 + new Vector2(0.5f)), 1e-4);
        Assert.Equal(0, Vector3.Distance(point, _Camera.ViewportToWorld(viewport)), 1e-3);
    }

    [Fact]
    public void A_point_behind_the_camera_comes_out_mirrored_and_near_corners_go_clockwise_from_bottom_left()
    {
        // The point is to the right and above, but dividing by a negative depth flips it to the
        // other side of the middle. Z keeps the signed distance, so a caller can tell that the
        // point is behind.
        Assert.True(_Camera.WorldToViewport(new Vector3(1, 1, -10)) is { X: < 0.5f, Y: < 0.5f, Z: -10 });

        var corners = new Vector3[4];
        _Camera.GetNearCorners(corners);
        Assert.Equal([(-1, -1), (-1, 1), (1, 1), (1, -1)], corners.Select(corner => (Math.Sign(corner.X), Math.Sign(corner.Y))));
    }

    [Fact]
    public void Volumes_lie_over_each_other_by_priority_and_leave_alone_what_they_do_not_set()
    {
        // Added first but applied last because of its higher priority: at half weight it takes 1.2
        // halfway to 0, which is 0.6. It does not set Vignette, so 0.3 remains.
        _Camera.Object.Add(new PostVolume { Priority = 5, Weight = 0.5f, Effects = new PostEffects { Saturation = 0 } });
        _Camera.Object.Add(new PostVolume { Effects = new PostEffects { Saturation = 1.2f, Vignette = 0.3f } });

        var post = PostSettings.Blend(_App.Graphics.Volumes, withLensEffects: true);
        Assert.Equal((0.6f, 0.3f), (post.Saturation, post.Vignette));
    }

    DrawPass Pass(string name, int passEvent) => new(name, passEvent, (_, _) => _Drawn.Add(name));

    /// <summary>
    /// The camera stands at the origin and looks along +z, so z is the distance and a negative
    /// value lies behind it. "Lit" probes count as solid and "Unlit" ones as glass.
    /// </summary>
    ProbeRenderer Probe(string name, string shader, float z)
    {
        var probe = new SceneObject(name).Add(new ProbeRenderer(_Drawn) { Material = new Material(shader) });
        probe.Transform.Position = new Vector3(0, 0, z);
        return probe;
    }

    /// <summary>
    /// Gives real bounds, so culling and sorting treat it like any renderer, but records its name
    /// and issues no commands.
    /// </summary>
    sealed class ProbeRenderer(List<string> drawn) : Renderer
    {
        public override Bounds WorldBounds => Bounds.Around(Transform.Position, Vector3.One);

        protected internal override void Draw(CommandList commands, in RendererDraw draw) => drawn.Add(Object.Name);
    }
}
