/*
 * Tests the UI drivers, which move a fraction towards a target frame by frame, and the
 * interpolators, groups and animators that turn this fraction into looks. The driver tests hang a
 * driver on one animated root through Drive, set a target and then advance the app by hand. A
 * frame lasts a fixed 0.1 seconds, so the expected fractions can be worked out exactly. The wheel,
 * the sequence and the palette are tested without a driver.
 */
using Quill.UI.Interpolators;
using Quill.UI.Parts;
using Vantor.Interface;
using Zeph.UI.UpgradeWheel;

namespace Zeph.Tests.UI;

public sealed class InterpolatorTests : IDisposable
{
    /// <summary>
    /// Field initializers run in the order of declaration, so the app exists before the root is
    /// built. Keep this field first.
    /// </summary>
    readonly App _App = new(new AppOptions { FrameSeconds = 0.1 });
    readonly RectTransform _Root = Ui.Root("Animated");

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_fade_hides_its_target_and_completes_one_frame_after_it_arrives()
    {
        var group = _Root.Box().Add(new CanvasGroup());
        group.Add(new UICanvasGroupInterpolator { ModifyBlockRaycasts = true });
        var driver = Drive(new UIDampingInterpolatorDriver { Damping = 20 });
        // Adding the driver has already applied fraction 0 to the interpolator beneath it, without
        // a frame being run. The interpolator therefore has to be in place before Drive is called.
        Assert.False(group.Object.Active);

        int completed = 0;
        // With the game's time stopped, the fraction can only arrive if the driver runs on
        // unscaled time.
        _App.Clock.TimeScale = 0;
        driver.SetTargetFraction(1, () => completed++);
        _App.RunUntil(() => driver.CurrentFraction == 1);
        // On the frame of arrival the callback is still due; it follows on the next step.
        Assert.Equal((1, true, true, 0), (group.Alpha, group.Object.Active, group.BlocksPointer, completed));
        _App.Step();
        Assert.Equal((1, false), (completed, driver.IsRunning));

        // The target is already reached, so no movement starts and the new callback stays pending
        // through three frames. SnapToTarget then runs it at once: 1 + 10 = 11.
        driver.SetTargetFraction(1, () => completed += 10);
        _App.Step(3);
        Assert.Equal(1, completed);
        driver.SnapToTarget();
        Assert.Equal(11, completed);
    }

    [Fact]
    public void An_inactive_driver_waits_and_then_goes_on_from_where_it_stood()
    {
        var driver = Drive(new UICurveInterpolatorDriver());
        _Root.Shown(false);
        driver.SetTargetFraction(1);
        _App.Step(5);
        Assert.Equal((0, false), (driver.CurrentFraction, driver.IsRunning));

        _Root.Shown(true);
        // Stops at the first frame that shows movement, so the value below is the progress of a
        // single frame. Had the five hidden frames counted, it would be larger.
        _App.RunUntil(() => driver.CurrentFraction > 0);
        Assert.Equal(1f / 15, driver.InterpolatedFraction, 1e-5f);
    }

    [Fact]
    public void A_wheel_lands_in_its_time_on_a_slow_machine_too()
    {
        var wheel = new UpgradeWheelWidget(_Root, diameter: 100, thickness: 20, (Color.White, null), (Color.Black, null));
        wheel.SetProbabilities([0.5f, 0.5f], immediate: true);
        bool hasLanded = false;
        // With two segments of 0.5 each, 0.3 falls within the first, hence index 0 below. The
        // extra 0.3 seconds of running leave three frames of margin.
        wheel.Spin(0.3f, () => hasLanded = true);
        _App.RunFor(wheel.SpinDuration + 0.3);
        Assert.Equal((true, 0), (hasLanded, wheel.SegmentUnderArrow()));
    }

    [Fact]
    public void An_expedited_driver_leaves_in_ten_steps()
    {
        // Damping of 0.01 alone would cover about a thousandth of the way per frame and leave the
        // fraction near 0.99 after twelve. Reaching 0 shows that the driver sets a limit of its
        // own.
        var driver = Drive(new UIExpeditedInterpolatorDriver { Damping = 0.01f, TargetFraction = 1 });
        driver.SetTargetFraction(0);
        _App.Step(12);
        Assert.Equal((0, false), (driver.CurrentFraction, driver.IsRunning));
    }

    /// <summary>
    /// A frame covers distance × damping × time. Going down from 0.8 the plain way gives 0.8 × 4 ×
    /// 0.1 = 0.32; the inverted way measures from the other end, (1 − 0.8) × 4 × 0.1 = 0.08.
    /// </summary>
    [Theory]
    [InlineData(false, false, 0.32f)]
    [InlineData(true, false, 0.08f)]
    [InlineData(false, true, 0.08f)]
    [InlineData(true, true, 0.32f)]
    public void The_way_down_is_inverted_by_either_switch_but_not_by_both(bool inverted, bool symmetrical, float step)
    {
        var driver =
            Drive(new UIDampingInterpolatorDriver { Damping = 4, Inverted = inverted, Symmetrical = symmetrical, TargetFraction = 0.8f });
        driver.SetTargetFraction(0);
        _App.RunUntil(() => driver.CurrentFraction < 0.8f);
        Assert.Equal(0.8f - step, driver.CurrentFraction, 1e-4f);
    }

    [Fact]
    public void A_sequence_keeps_the_listed_order_before_the_found_one()
    {
        // ToList matters: a lazy query would build new boxes each time it is enumerated.
        var parts = Enumerable.Range(0, 3).Select(_ => _Root.Box().Add(new UIScaleInterpolator())).ToList();
        _Root.Add(new UISequenceInterpolatorGroup { Interpolators = [parts[2]] }).SetFraction(0.5f);
        // The order is parts 2, 0, 1. Half of three parts is 1.5, and each part subtracts its
        // place: 1.5, 0.5 and −0.5. The fraction is stored unclamped, while the scale below stays
        // within 0 and 1.
        Assert.Equal([0.5f, -0.5f, 1.5f], parts.Select(part => part.GetFraction()));
        Assert.Equal([0.5f, 0, 1], parts.Select(part => part.Transform.LocalScale.X));
    }

    [Fact]
    public void Looping_drivers_and_animators_never_rest()
    {
        var driver = Drive(new UIDampingInterpolatorDriver { Loop = true });
        driver.SetTargetFraction(1, () => Assert.Fail("A loop has no end."));
        Assert.True(_App.RunUntil(() => driver.CurrentFraction == 1) && _App.RunUntil(() => driver.CurrentFraction == 0));

        driver.Loop = false;
        _Root.Add(new UIInterpolatorAnimator { Loop = true, PingPong = true });
        // The loop above ended at 0, so odd swings must reach 1 and even ones 0. The driver no
        // longer loops, which leaves the animator to turn it round.
        for (int swing = 1; swing < 5; swing++)
            Assert.True(_App.RunUntil(() => driver.CurrentFraction == swing % 2));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_blink_changes_things_while_they_are_hidden(float from)
    {
        var driver = Drive(new UIDampingInterpolatorDriver { TargetFraction = from });
        _App.Step(3);
        List<float> seen = [];
        _Root.Add(new InterpolatorBlinkManager { Driver = driver })
            .Blink(() => seen.Add(driver.CurrentFraction), () => seen.Add(driver.CurrentFraction));
        _App.Step(10);
        // The first action runs at 0 and the second at 1, whichever end the driver started from.
        Assert.Equal([0, 1], seen);
    }

    [Fact]
    public void Names_of_colours_are_followed_as_far_as_they_lead()
    {
        Color red = new(1, 0, 0), own = new(0, 1, 0);
        var palette = new PaletteColorConfig
        {
            Colors = [new("A", own, true, "B"), new("B", own, true, "C"), new("C", red), new("Lost", own, true, "?"),
                new("Ring", own, true, "Ring")],
        };
        // "A" leads over "B" to "C" and gives red. A link to an unknown name or back to itself
        // ends the search with the entry's own colour, and a name that isn't listed gives Missing.
        Assert.Equal([red, own, own, PaletteColorConfig.Missing], new[] { "A", "Lost", "Ring", "?" }.Select(palette.GetRawColor));
    }

    T Drive<T>(T driver) where T : UIInterpolatorDriver
    {
        _Root.Add(new UIInterpolatorGroup());
        return _Root.Add(driver);
    }
}
