/*
 * Tests interpolators, transition routines, themes and small layout helpers by the look they leave
 * on real scene objects. Each test builds its objects on a screen, starts an animation or sets a
 * fraction, and reads back alpha, size, position or activity. Where a test runs no frame between
 * the action and the assertion, the effect has to be immediate; otherwise it advances the app
 * first. Fade supplies a driver for the tests that only care about the fraction it reaches.
 */
using Quill.UI.Helpers;
using Quill.UI.Interpolators;
using TamberLib.UI.Texts;
using Vantor.Interface;
using Zeph.UI;
using Zeph.UI.Animations;

namespace Zeph.Tests.UI;

public sealed class LookTests : IDisposable
{
    App App { get; } = new();
    /// <summary>
    /// Built on first use, by which time the app exists, and then kept, so that a test works on one
    /// screen throughout.
    /// </summary>
    Canvas Screen => field ??= Ui.Screen("Screen");

    public void Dispose() => App.Dispose();

    [Fact]
    public void Each_interpolator_moves_its_own_property_a_quarter_of_the_way()
    {
        var row = Screen.Row(spacing: 10);
        var plate = row.Plate(Color.White).Sized(100, 40);
        var room = plate.Add(new LayoutElement());
        var (small, large) = (Screen.Box().Sized(100, 40), Screen.Box().Sized(300, 80));
        small.AnchoredPosition = Vector2.Zero;
        large.AnchoredPosition = new Vector2(80, 40);
        var moved = Screen.Box();
        UIInterpolator[] all =
        [
            plate.Add(new UIPivotInterpolator { StartPivot = Vector2.Zero, FinishPivot = Vector2.One }),
            plate.Add(new UIFillInterpolator { Target = plate, FinishState = 1 }),
            plate.Add(new UILayoutElementInterpolator { StartState = new(40), FinishState = new(ReferencedTransform: large) }),
            row.Add(new UILayoutGroupInterpolator { Spacing = (10, 50) }),
            moved.Add(new UITransformStateInterpolator
            {
                StartState = small, FinishState = large,
                Settings = new(InterpolateOffsetMin: true, InterpolateOffsetMax: true, InterpolatePosition: true),
            }),
        ];

        Array.ForEach(all, interpolator => interpolator.SetFraction(0.25f));

        Assert.Equal((new Vector2(0.25f), 0.25f, 50), (plate.RectTransform.Pivot, plate.Fill, room.PreferredHeight));
        // Spacing goes from 10 to 50, so a quarter gives 20. The size goes from 100 by 40 to 300
        // by 80, which gives 150 by 50.
        Assert.Equal((20, new Vector2(150, 50)), (row.Object.Get<StackLayout>()!.Spacing, moved.Size));
        Assert.Equal(Vector3.Lerp(small.Position, large.Position, 0.25f), moved.Position);
    }

    [Fact]
    public void One_look_gives_way_to_another_and_a_folded_one_keeps_its_width()
    {
        var idle = Screen.Box().Add(new CanvasGroup());
        var busy = Screen.Box().Shown(false).Add(new CanvasGroup());
        Screen.Start(StatesTransitionWithFadeAnimation.AnimateRoutine(idle, busy, speed: 2));
        App.RunFor(0.25);
        // Half-way through, the two alphas must add up to 1, so that one look fades in exactly as
        // fast as the other fades out.
        Assert.Equal(1, idle.Alpha + busy.Alpha, 1e-5f);
        App.RunFor(0.4);
        Assert.Equal((false, true, 1), (idle.Object.Active, busy.Object.Active, busy.Alpha));

        Screen.Start(FadeAndScaleAnimation.AnimateRoutine(busy, Curve.Linear(), 1, 0, 1, 0.5f));
        App.RunFor(0.5);
        // Just the height is folded: y ends at 0.5, while x and z stay at 1.
        Assert.Equal((0, new Vector3(1, 0.5f, 1)), (busy.Alpha, busy.Transform.LocalScale));
    }

    [Fact]
    public void A_theme_reaches_the_groups_below_but_not_over_their_heads()
    {
        var outer = Screen.Box().Add(new ThemeControllerGroup());
        var own = Fade(outer.Object);
        var inner = new SceneObject("inner", outer.Object).Add(new ThemeControllerGroup());
        var nested = Fade(inner.Object);
        inner.GatherInterpolatorDrivers();
        outer.GatherInterpolatorDrivers();

        outer.SetTheme(UIThemeType.Dark, force: true);

        // The nested driver belongs to the inner group and is missing from the outer list. It
        // still reaches 1 below, because the outer group hands the theme on to the inner one.
        Assert.Equal([own], outer.InterpolatorDrivers);
        Assert.Equal((1, 1, UIThemeType.Dark), (own.CurrentFraction, nested.CurrentFraction, inner.CurrentTheme));
    }

    [Fact]
    public void A_panel_opens_after_its_delay_and_is_shut_when_it_comes_back()
    {
        // The driver sits on a box of its own, so hiding the panel does not switch the driver off
        // as well.
        var driver = Fade(Screen.Box("driver").Object);
        var panel = Screen.Box("panel").Add(new ShowPanelAnimation { Driver = driver, Delay = 0.5f, HideOnDisable = true });
        App.RunFor(0.4);
        Assert.Equal(0, driver.CurrentFraction);
        App.RunFor(1);
        Assert.Equal(1, driver.CurrentFraction);
        // No frame runs before the next assertion: the driver has to jump back to 0 while the
        // panel is being hidden.
        panel.Shown(false);
        Assert.Equal(0, driver.CurrentFraction);
    }

    [Fact]
    public void Only_as_many_children_move_as_there_are_slots()
    {
        RectTransform[] slots = [Screen.Box().Sized(10), Screen.Box().Sized(20)];
        slots[1].AnchoredPosition = new Vector2(90, 0);
        var crew = Screen.Box("crew");
        List<RectTransform> children = [crew.Box(), crew.Box(), crew.Box()];
        // The override leaves one slot for three children. It is the one of size 20, so a first
        // child of size 10 would mean that the original slots were still in use.
        crew.Add(new SlotItemAligner { Slots = slots, SetSize = true }).OverrideSlots(slots[1..]);

        // Sizes are applied without a frame, whereas the position is checked after one. The second
        // child has no slot and keeps its size of zero.
        Assert.Equal([new(20), Vector2.Zero], children.Take(2).Select(child => child.Size));
        App.Step();
        Assert.Equal(slots[1].Position, children[0].Position);
    }

    [Fact]
    public void A_copied_text_follows_its_original_and_goes_with_it()
    {
        var canvas = Ui.Screen("Above");
        var original = Screen.Label("one").At(Anchor.Center, 50, 20);
        var clone = original.Add(new TextClone { Text = original, TextCanvas = canvas.RectTransform });
        App.Step();
        // Both changes come after the clone was made, so a clone that merely took a copy at the
        // start would fail.
        original.Value = "two";
        original.At(Anchor.Center, 90, 20);
        App.Step();
        Assert.Equal(("two", original.Transform.Position), (clone.Clone!.Value, clone.Clone.Transform.Position));

        original.Shown(false);
        // Hiding reaches the clone at once, but its destruction is checked a frame after that of
        // the original.
        Assert.False(clone.Clone.Object.Active);
        original.Object.DestroyNow();
        App.Step();
        Assert.True(clone.Clone.IsDestroyed);
    }

    static UIInterpolatorDriver Fade(SceneObject host) => host.DrivenBy(new UICurveInterpolatorDriver());
}
