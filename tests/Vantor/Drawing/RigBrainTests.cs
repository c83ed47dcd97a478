/*
 * Checks how a RigBrain picks the rig camera of highest priority and carries the main camera over
 * to it. The constructor sets up "home" at x = 0 and "away" at x = 10 and steps once, so every
 * test starts settled on "home". Tests then change priorities or cameras and step on. X shows how
 * far the blend of one second has come, and _Events keeps the order of what the brain reported.
 */
using Vantor.Drawing;
using Vantor.Drawing.Rigs;

namespace Vantor.Tests.Drawing;

public sealed class RigBrainTests : IDisposable
{
    readonly App _App = new();
    readonly List<string> _Events = [];
    readonly RigBrain _Brain;
    readonly RigCamera _Home, _Away;

    public RigBrainTests()
    {
        var main = new SceneObject("Main");
        main.Add<Camera>();
        _Brain = main.Add(new RigBrain { BlendSeconds = 1 });
        // Subscribed before the first step, so "cut home" from the constructor is the first entry
        // in every list of events.
        _Brain.BlendCreated += blend => _Events.Add($"created {blend.To.Object.Name}");
        _Brain.BlendFinished += blend => _Events.Add($"finished {blend.To.Object.Name}");
        _Brain.CameraCut += camera => _Events.Add($"cut {camera.Object.Name}");
        _Home = Rig("home", 0, priority: 2);
        _Away = Rig("away", 10, priority: 1);
        _App.Step();
    }

    float X => _Brain.Transform.Position.X;

    public void Dispose() => _App.Dispose();

    [Fact]
    public void Blends_pose_lens_and_volume_to_the_higher_camera_in_real_time()
    {
        _Away.Priority = 3;
        _Away.FieldOfView = 20;
        _Away.Volume = new PostEffects { Vignette = 1 };
        // Game time stands still, yet the blend must go on. The first of the 31 steps starts it
        // and the other 30 make half a second, so x is 5, the field of view is between 60 and 20,
        // and the vignette is half of 1.
        _App.Clock.TimeScale = 0;
        _App.Step(31);
        Assert.Equal(5, X, 0.01);
        Assert.Equal(40, Camera.Main!.FieldOfView, 0.1);
        Assert.Equal(0.5, PostSettings.Blend(_App.Graphics.Volumes, true).Vignette, 0.01);
        Assert.True(_Home.IsLive && _Away.IsLive);

        _App.Step(32);
        Assert.Equal(10, X);
        Assert.False(_Home.IsLive);
        Assert.Equal(["cut home", "created away", "finished away"], _Events);
    }

    [Fact]
    public void A_priority_that_does_not_count_ranks_as_zero()
    {
        // "home" now ranks as 0, below the 1 of "away".
        _Home.PriorityCounts = false;
        _App.Step();
        Assert.Same(_Away, _Brain.Active);
    }

    [Fact]
    public void A_blend_without_duration_cuts_and_still_finishes()
    {
        // The duration is changed inside the event, so the brain has to read it after raising
        // BlendCreated. The result is reported as a cut and as a finished blend.
        _Brain.BlendCreated += blend => blend.Duration = 0;
        _Away.Priority = 3;
        _App.Step();
        Assert.Equal(10, X);
        Assert.Equal(["cut home", "created away", "cut away", "finished away"], _Events);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_interrupted_blend_goes_on_without_a_jump_and_releases_its_blender(bool custom)
    {
        var fade = new Fade();
        // Only the blend to "away" gets the fade. When "third" interrupts, nothing asks the fade
        // for a state any more, so IsDark can only be reset by Clear.
        _Brain.BlendCreated += blend => blend.Blender = custom && blend.To == _Away ? fade : null;
        _Away.Priority = 3;
        _App.Step(20);
        Assert.Equal(custom, fade.IsDark);

        float before = X;
        Rig("third", -10, priority: 99);
        _App.Step();
        Assert.Equal(before, X, 0.3);
        Assert.False(fade.IsDark);

        _App.Step(62);
        Assert.Equal(-10, X);
        // The interrupted blend to "away" never reports that it finished.
        Assert.Equal("finished third", Assert.Single(_Events, text => text.StartsWith("finished")));
    }

    [Fact]
    public void Blends_away_from_a_destroyed_camera()
    {
        // With its camera gone, the blend must start from the last known state at x = 0, which
        // again gives 5 halfway.
        _Home.Object.DestroyNow();
        _App.Step(31);
        Assert.Equal(5, X, 0.01);
    }

    [Fact]
    public void The_horizon_stays_level_on_the_way()
    {
        // Both ends are pitched by 30 degrees and 150 degrees of yaw apart. The shortest rotation
        // between them would roll the camera, which would lift or lower its right axis.
        CameraState from = new(default, Rotations.Euler(30, 0, 0), 60), to = new(default, Rotations.Euler(30, 150, 0), 60);
        Assert.Equal(0, CameraState.Lerp(from, to, 0.3f).Orientation.Right().Y, 1e-4);
    }

    static RigCamera Rig(string name, float x, int priority)
    {
        var camera = new SceneObject(name).Add(new RigCamera { Priority = priority });
        camera.Transform.Position = new Vector3(x, 0, 0);
        return camera;
    }

    /// <summary>
    /// Shows the old camera until halfway and then the new one. IsDark stays as the last call left
    /// it until Clear is called.
    /// </summary>
    sealed class Fade : ICustomBlender
    {
        public bool IsDark { get; private set; }

        public CameraState GetIntermediateState(IRigCamera from, IRigCamera to, float share)
        {
            IsDark = share < 0.5f;
            return IsDark ? from.State : to.State;
        }

        public void Clear() => IsDark = false;
    }
}
