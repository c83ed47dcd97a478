/*
 * Checks the sea as numbers and by what it lets through to the frame: wave heights, moods, clean
 * removal, particles near the surface, and the wake of a ship. Heights are compared with waves
 * worked out in the test, and drawing is judged by the triangle counter. Sea.Current and the lists
 * of App.Graphics are shared by all seas in an app, so a sea that goes has to take its own entries
 * out of them.
 */
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;

namespace Vantor.Tests.Drawing;

public sealed class SeaTests : IDisposable
{
    readonly App _App = new();

    public void Dispose() => _App.Dispose();

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(MathF.PI / 2, 0, 1)]
    [InlineData(0, 0.5, -1)]
    [InlineData(0, 2_000_000.5, -1)]
    public void A_wave_runs_along_its_heading_by_the_clock_that_is_set_and_empty_slots_are_skipped(float x, double seconds, float height)
    {
        // The height starts as the sine of x, and half a second later x = 0 is in a trough. After
        // two million seconds the phase is about 6.3 million, where a float moves in steps of 0.5,
        // so the time must be reduced in double precision first. The ten steps must not advance a
        // Time that was set.
        var sea = new SceneObject("Sea").Add(new Sea { Waves = [default, new Wave(1, 2, 1, 0, Heading: 90)], Time = seconds });
        _App.Step(10);
        Assert.Equal(height, sea.HeightAt(new Vector3(x, 7, 3)), 1e-4);
    }

    [Fact]
    public void The_height_is_that_of_the_water_which_storm_waves_carry_there()
    {
        var sea = new SceneObject("Outdoors").Add(new Seascape { Mood = Mood.Load("storm") }).Sea;
        Assert.Equal(Wave.MaxCount, sea.Waves.Count);
        for (int i = 0; i < 200; i++)
        {
            var rest = new Vector3(i * 1.7f, 0, i * -0.9f);
            // Waves move water sideways as well as up. Each offset is taken at the rest point and
            // added up, which gives the place where that water is drawn; HeightAt gets only this
            // place and has to find the same height.
            var drawn = sea.Waves.Aggregate(rest, (point, wave) => point + wave.At(sea.Time).Offset(rest));
            Assert.Equal(drawn.Y, sea.HeightAt(drawn), 0.02);
        }
    }

    [Fact]
    public void An_unknown_mood_logs_one_line_and_gives_a_calm_day()
    {
        using var log = new StrictLog();
        var seascape = new SceneObject("Outdoors").Add(new Seascape { Mood = Mood.Load("hail") });
        Assert.Contains("content/Weather/hail", Assert.Single(log.Errors));
        Assert.Equal(0, seascape.Sea.HeightAt(Vector3.One));
    }

    [Fact]
    public void The_sea_of_a_scene_that_goes_leaves_nothing_behind()
    {
        int passes = _App.Graphics.Passes.Count;
        var first = new SceneObject("First").Add(new Seascape { Mood = Mood.Load("clear") });
        new SceneObject("Second").Add(new Seascape { Mood = Mood.Load("dusk") }).Object.DestroyNow();
        // When the second sea goes, the first must become current again.
        Assert.Same(first.Sea, Sea.Current);

        first.Enabled = false;
        Assert.Null(Sea.Current);
        Assert.Equal((passes, 0, 0), (_App.Graphics.Passes.Count, _App.Graphics.Lights.Count, _App.Graphics.Volumes.Count));
    }

    [Theory]
    [InlineData(2, 1, true)]
    [InlineData(2, -0.5, true)]
    [InlineData(2, -4, false)]
    [InlineData(-2, -1, true)]
    [InlineData(-2, 0.5, true)]
    [InlineData(-2, 4, false)]
    public void Only_particles_on_the_cameras_side_of_the_surface_or_among_its_waves_are_drawn(float camera, float particle, bool isDrawn)
    {
        // The waves reach 0.5 from the level. Particles at -0.5 or 0.5 are therefore drawn from
        // either side, while one 4 away on the far side is not.
        new SceneObject("Sea").Add(new Sea { Waves = [new Wave(0.5f, 20, 1, 0, 0)] });
        new SceneObject("Camera").Add(new Camera()).Transform.Position = new Vector3(0, camera, -10);
        var system = new SceneObject("Effect").Add(new ParticleSystem { Lifetime = 100 });
        long Triangles()
        {
            _App.Graphics.Draw();
            return _App.Graphics.Counters.Triangles;
        }

        // The sea itself costs triangles, so only an increase over this count speaks for the
        // particle.
        long without = Triangles();
        system.Emit(new Vector3(0, particle, 10), Color.White);
        Assert.Equal(isDrawn, Triangles() > without);
    }

    [Fact]
    public void A_wake_follows_a_turn_and_is_forgotten_at_a_jump()
    {
        const float Radius = 30, Speed = 4;
        var wake = new SceneObject("Ship").Add(new Wake { Length = 16 });
        // Each frame sails 4 / 60 m on a circle of radius 30; dividing by the radius gives
        // radians, then turned into degrees. The way is more than a full round.
        for (float angle = 0; angle < 400; angle += Speed / Radius * Maths.ToDegrees / 60)
        {
            wake.Transform.SetPose(Rotations.Euler(0, angle, 0).Forward() * Radius, Rotations.Euler(0, angle + 90, 0));
            _App.Step();
        }

        Assert.Equal(Speed, wake.Speed, 0.05);
        Assert.InRange(wake.Track.Count, 50, 90);
        // Points are laid half the length, 8, from the ship's middle along its heading. The
        // heading is at right angles to the radius, so they lie at the root of 30² + 8², about
        // 31.05.
        Assert.All(wake.Track, point => Assert.Equal(float.Hypot(Radius, 8), point.Place.Length(), 0.01));
        Assert.All(wake.Track.Zip(wake.Track.Skip(1)), step =>
            Assert.Equal(Vector2.Distance(step.First.Place, step.Second.Place), step.Second.Sailed - step.First.Sailed, 0.01));

        // 200 m within one frame is a jump, not sailing: the track begins anew with a single
        // point.
        wake.Transform.Position += new Vector3(200, 0, 0);
        _App.Step();
        Assert.Single(wake.Track);
    }
}
