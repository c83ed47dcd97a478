/*
 * Checks which visual effects are handed out for a place in the world, and how single effects
 * choose detail, fade, end and get used again. Each test makes its scene objects by hand or takes
 * services from the ViewRange, sets a value or calls Play, and then moves time on itself through
 * the App before it reads the result. Nothing here waits for real time. The filter tests share the
 * one camera and change its field of view, its pose or the screen size before they ask for an
 * effect.
 */
using Quill.Rendering.Effects;
using Vantor.Animation;
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Zeph.Presentation;
using Zeph.Presentation.VFX;
using Zeph.Rendering.Effects;

namespace Zeph.Tests.Presentation;

public sealed class EffectFilterTests : IDisposable
{
    /// <summary>
    /// Field initialisers run in the order they are written, so the App stands before the range and
    /// the camera are made.
    /// </summary>
    readonly App _App = new();
    readonly ViewRange _Range = new();
    readonly Camera _Camera = new SceneObject("Camera").Add(new Camera { FieldOfView = 60 });

    VisualEffectService Effects => _Range.Get<VisualEffectService>();

    public void Dispose()
    {
        // The range goes first and the App last, the reverse of the order in which they were made.
        _Range.Dispose();
        _App.Dispose();
    }

    /// <summary>
    /// An Explosion passes at 399 but not at 401, and a narrower field of 30 degrees lets one at
    /// 790 through. Sparks end between 229 and 231. The points (16, 10) and (160, 100) lie in the
    /// same direction, yet just the near one passes, so the margin at the picture's edge is no
    /// fixed angle. ShipDestroy passes even 2000 behind.
    /// </summary>
    [Theory]
    [InlineData("Explosion", 0, 399, 60, true)]
    [InlineData("Explosion", 0, 401, 60, false)]
    [InlineData("Explosion", 0, 790, 30, true)]
    [InlineData("Sparks", 0, 229, 60, true)]
    [InlineData("Sparks", 0, 231, 60, false)]
    [InlineData("Explosion", 0, -20, 60, false)]
    [InlineData("Explosion", 16, 10, 60, true)]
    [InlineData("Explosion", 160, 100, 60, false)]
    [InlineData("ShipDestroy", 0, -2000, 60, true)]
    public void Only_what_can_be_seen_is_handed_out(string name, float x, float z, float fieldOfView, bool passes)
    {
        _Camera.FieldOfView = fieldOfView;
        Assert.Equal(passes, _Range.Get<FilteredVisualEffectService>().GetEffect(name, new Vector3(x, 0, z)) is not null);
        // Handing out an effect must not start it: that is left to the caller.
        Assert.DoesNotContain(_App.Stage.FindAll<VisualEffect>(), effect => effect.Playing);
    }

    [Theory, InlineData(960, 1080), InlineData(1280, 1024), InlineData(5120, 1440)]
    public void What_shows_in_a_corner_of_the_picture_is_handed_out_in_a_window_of_any_shape(float width, float height)
    {
        // The size is set before the corners are turned into world points, so these belong to the
        // window under test.
        _App.ScreenSize = new Vector2(width, height);
        // Viewport places are shares of the picture, so these two lie one hundredth inside
        // opposite corners, at a depth of 100.
        foreach (var corner in new Vector2[] { new(0.01f, 0.01f), new(0.99f, 0.99f) })
        {
            var hit = _Camera.ViewportToWorld(new Vector3(corner, 100));
            Assert.NotNull(_Range.Get<FilteredVisualEffectService>().GetEffect("Explosion", hit));
        }
    }

    [Theory, InlineData(36), InlineData(65), InlineData(90)]
    public void A_camera_that_looks_down_sees_the_hits_below_it_and_none_behind(float degrees)
    {
        // The eye is 55 up. At 36 degrees the point 60 ahead is about 35 lower, near height 20; at
        // 90 degrees it is straight below at -5. The point behind lies as far above the eye.
        _Camera.Transform.SetPose(new Vector3(0, 55, 0), Rotations.Euler(degrees, 0, 0));
        var (eye, forward) = (_Camera.Transform.Position, _Camera.Transform.Forward);
        var effects = _Range.Get<FilteredVisualEffectService>();
        Assert.NotNull(effects.GetEffect("Explosion", eye + 60 * forward));
        Assert.Null(effects.GetEffect("Explosion", eye - 60 * forward));
    }

    [Theory]
    [InlineData(40, "Near")]
    [InlineData(200, "Far")]
    public void A_muzzle_fire_chooses_its_detail_and_drifts_with_its_ship(float distance, string level)
    {
        var fire = Effects.GetEffect(DrivenEffects.MuzzleFire);
        fire.Transform.Position = new Vector3(0, 0, distance);
        InheriteVelocity.SetStartVelocity(fire, new Vector3(10, 0, 0));
        // Place and start velocity are set before Play. No frame runs between Play and the next
        // check, so the level of detail has to be chosen by the time Play returns.
        fire.Play();
        // Assert.Single proves that just one level is active and also returns it.
        Assert.Equal(level, Assert.Single(fire.Object.Children, child => child.Active).Name);

        _App.Step();
        _App.Step();
        Assert.True(fire.Transform.Position.X > 0);
        _App.RunFor(6);
        Assert.False(fire.Playing);
    }

    [Fact]
    public void An_air_effect_hides_only_after_it_has_faded()
    {
        var host = new SceneObject("Burst");
        var burst = host.Add(new AirBurstEffect { _Particle = host.Add(new ParticleSystem { Duration = 1 }) });
        // Adding the effect hides its host at once, before any value is set.
        Assert.False(host.Active);

        burst.SetValue(0.5f);
        burst.SetValue(0);
        _App.RunFor(0.8f);
        // The new value must call off the hiding that the zero began. By the next check 1.6
        // seconds have passed since that zero, more than the particles' duration of 1, and the
        // host is still active.
        burst.SetValue(0.5f);
        _App.RunFor(0.8f);
        Assert.True(host.Active);

        // This zero is not called off, so the host is hidden once the duration of 1 has run out,
        // within the 1.1 seconds.
        burst.SetValue(0);
        _App.RunFor(1.1f);
        Assert.False(host.Active);
    }

    [Fact]
    public void A_wing_tips_thread_fades_for_as_long_as_its_trail_lasts()
    {
        var host = new SceneObject("Flow");
        var flow = host.Add(new AirFlowEffect { _Trail = host.Add(new TrailRenderer { Time = 2 }) });
        flow.SetValue(0.25f);
        Assert.Equal((true, 0.25f), (host.Active, flow._Trail.Tint.A));

        flow.SetValue(0);
        // The trail lasts 2 seconds: at 1.9 the host must still be active so the thread can fade,
        // and at 2.1 it is hidden.
        _App.RunFor(1.9f);
        Assert.True(host.Active);
        _App.RunFor(0.2f);
        Assert.False(host.Active);
    }

    [Fact]
    public void A_jets_flame_grows_and_brightens_with_its_thrust()
    {
        var flame = new SceneObject("Jet").Add(new ParticleSystem());
        // _ZSize holds the flame's length at no thrust and at full thrust, so a thrust of 0.5
        // gives 1 + 0.5 * (5 - 1) = 3 along z, with x and y left at 1.
        var jet = flame.Object.Add(new AirplaneEngineEffect { _Particle = flame, _ZSize = new(1, 5) });
        jet.SetValue(0);
        float idle = flame.Tint.A;
        jet.SetValue(0.5f);
        Assert.Equal(new Vector3(1, 1, 3), flame.Transform.LocalScale);
        Assert.InRange(flame.Tint.A, 1.2f * idle, 0.9f);
    }

    [Theory]
    [InlineData(30, 1)]
    [InlineData(100, 0.5f)]
    [InlineData(170, 0)]
    public void A_great_blast_bleaches_the_picture_near_it_for_some_seconds(float distance, float weight)
    {
        var blast = new SceneObject("Blast") { Transform = { Position = new Vector3(0, 0, distance) } };
        VolumeDampingEffect.AddTo(blast, reach: 160);
        var picture = blast.Require<PostVolume>();
        _App.Step();
        Assert.Equal(weight, picture.Weight, 0.05f);
        // The weight must fall back to zero by itself, with nothing setting it from here.
        _App.RunFor(5);
        Assert.Equal(0, picture.Weight, 0.001f);
    }

    [Fact]
    public void A_mortars_throw_lasts_its_life_time_and_plays_again_from_its_cell()
    {
        var host = new SceneObject("Start") { Active = false };
        var pivot = new SceneObject("Pivot", host);
        var animator = pivot.Add(new Animator { States = [new AnimatorState("Throw")] });
        var start = host.Add(new MortarRocketStartAnimationEffect { AttachPivot = pivot.Transform });
        for (int round = 0; round < 2; round++)
        {
            start.LifeTime = 0.5f;
            start.Play();
            // The pivot is moved by hand, so the check after the end shows that the effect puts it
            // back at zero. The second round then starts from the same place as the first.
            pivot.Transform.LocalPosition = Vectors.Up;
            // With a life time of 0.5 the throw still plays after 0.4 seconds and is over after
            // 0.6.
            _App.RunFor(0.4f);
            Assert.Equal((true, "Throw"), (start.Playing, animator.Current.Name));
            _App.RunFor(0.2f);
            Assert.Equal((false, Vector3.Zero), (start.Playing, pivot.Transform.LocalPosition));
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void An_attacher_ends_with_its_target(bool destroyed)
    {
        SceneObject host = new("Attacher") { Active = false }, rocket = new("Rocket");
        var attacher = host.Add(new AttacherEffect { Controller = host.Add<AttachmentController>() });
        // The rocket does not become the parent, so its end does not reach the attacher through
        // the scene tree. The attacher has to notice a destroyed target as well as one that is
        // merely inactive.
        attacher.Controller.SetTarget(rocket.Transform, setParent: false, ignoreRotation: false);
        attacher.Play();
        _App.RunFor(1);
        Assert.True(attacher.Playing);

        if (destroyed)
            rocket.Destroy();
        else
            rocket.Active = false;
        _App.Step(3);
        Assert.Equal((false, false), (attacher.Playing, attacher.Controller.Attached));
    }

    [Fact]
    public void A_deeper_blast_heaves_the_sea_later_and_lower_and_leaves_nothing_for_the_next()
    {
        var shallow = Blast(depth: 0.5f);
        var deep = Blast(depth: 8);
        var again = Blast(depth: 0.5f);
        Assert.True(deep.Delay > shallow.Delay && deep.Speed < shallow.Speed);
        // Equal pairs before and after the deep blast show that its delay and speed do not stay
        // behind on an effect that is used again.
        Assert.Equal(shallow, again);

        (float Delay, float Speed) Blast(float depth)
        {
            var blast = (UnderwaterExplosionEffect)Effects.PlayAt(DrivenEffects.UnderwaterExplosion, new Vector3(5, -depth, 0));
            var dome = blast.ControlParticles[0];
            // The blast is played at -depth, but its first control particle stands at the surface,
            // at the same x and z.
            Assert.Equal(new Vector3(5, 0, 0), dome.Transform.Position);
            var heave = (dome.StartDelay, dome.StartSpeed.Max);
            _App.RunFor(7);
            // The blast must have ended before the next call, so that its effect is free to be
            // handed out again.
            Assert.False(blast.Playing);
            return heave;
        }
    }

    [Fact]
    public void Every_cue_names_an_effect_or_a_sound_that_exists()
    {
        var cues = ViewCues.Shipped;
        object[] records =
        [
            cues.Collision, cues.Dive, cues.Wreck, .. cues.Hulls, .. cues.Weapons,
            .. cues.Weapons.SelectMany(weapon => (HitCue[])[weapon.EnemyHit, weapon.EnemyCritHit, weapon.GroundHit, weapon.WaterHit]),
        ];
        foreach (object record in records)
        {
            foreach (var property in record.GetType().GetProperties())
            {
                // Numbers, nested cues and null names are passed over, so a cue may leave a name
                // out.
                if (property.GetValue(record) is not string name)
                    continue;
                // The property's name decides where its text is looked up: one that contains Sfx
                // needs at least one variant in the sound table, any other has to be an effect
                // that can be played.
                if (property.Name.Contains("Sfx", StringComparison.Ordinal))
                    Assert.True(_App.Sound.Table.Variants(name).Count > 0, name);
                else
                    Effects.GetEffect(name).Play();
            }
        }
    }
}
