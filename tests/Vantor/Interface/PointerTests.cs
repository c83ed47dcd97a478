/*
 * Checks which control the pointer reaches and when a press becomes a click, along with the
 * gamepad's limits under a window and the tooltip of a control at rest. Buttons made by Counting
 * raise _Clicks, which starts at 0 in each test because xUnit makes a new instance for each. Click
 * and Press aim at the place of a control, so whatever lies on top there may receive them instead.
 */
using Vantor.Controls;
using Vantor.Interface;

namespace Vantor.Tests.Interface;

public sealed class PointerTests : ScreenTest
{
    int _Clicks;

    [Fact]
    public void A_click_needs_the_left_button_down_and_up_on_the_same_control()
    {
        var button = Counting(Screen);
        Click(button);
        Assert.Equal(1, _Clicks);

        // Neither a release elsewhere nor the right button may add to the count.
        Press(button);
        MoveTo(Vector2.One);
        Lift();
        MoveTo(Middle(button));
        Tap(App.Input[MouseButton.Right]);
        Assert.Equal(1, _Clicks);
    }

    [Fact]
    public void Hasty_clicks_do_not_reach_what_the_first_has_brought_up()
    {
        // The new button appears at the same place as Open, so the second and third clicks land on
        // it, too soon to count.
        var opener = Screen.Button("Open", () => Counting(Ui.Screen("Window", order: 50)));
        for (int click = 0; click < 3; click++)
        {
            Click(opener);
            App.RunFor(0.1);
        }

        Assert.Equal(0, _Clicks);

        App.RunFor(0.2);
        // Still aimed at Open, but the button above it now takes both clicks.
        Click(opener);
        Click(opener);
        Assert.Equal(2, _Clicks);
    }

    /// <summary>
    /// A transparent group still takes clicks. One that is not interactable swallows them, and one
    /// that does not block lets them through to the button behind.
    /// </summary>
    [Theory]
    [InlineData(0, true, true, 1)]
    [InlineData(1, false, true, 0)]
    [InlineData(1, true, false, 0)]
    public void Groups_disarm_and_let_through_but_opacity_does_not(float alpha, bool interactable, bool blocks, int clicks)
    {
        int behind = 0;
        Screen.Button("Behind", () => behind++);
        Click(Counting(Screen.Box().Add(new CanvasGroup { Alpha = alpha, Interactable = interactable, BlocksPointer = blocks })));
        Assert.Equal((clicks, blocks ? 0 : 1), (_Clicks, behind));
    }

    [Fact]
    public void A_canvas_lifts_a_live_control_over_a_shade_and_out_of_its_mask_until_it_is_taken_off()
    {
        // At 300 from the centre the button is outside its mask of 10, so the first click misses.
        // Only the second counts, while the canvas of order 100 lifts the button over the shade of
        // order 50.
        var button = Counting(Screen.Box().Sized(10).Add(new Mask())).At(Anchor.Center, 300);
        Click(button);
        Ui.Screen("Window", order: 50).Shade();
        var lift = button.Add(new Canvas { Order = 100 });
        Click(button);
        lift.DestroyNow();
        Click(button);
        Assert.Equal(1, _Clicks);
    }

    [Fact]
    public void A_screen_stays_put_under_a_moving_parent_and_takes_its_nested_canvases_along_when_it_is_switched_off()
    {
        var carrier = new SceneObject("Carrier");
        var screen = Ui.Screen("Carried", parent: carrier);
        var button = Counting(screen).Sized(100, 50).With(button => button.Add(new Canvas { Order = 5 }));
        carrier.Transform.Position = new Vector3(64, 0, 8);
        carrier.Transform.LocalScale = new Vector3(2);
        Click(button);
        screen.Enabled = false;
        Click(button);
        // The carrier's offset and scale leave no trace: 100 by 50 in the middle of 1920 by 1080
        // starts at 910, 515. The second click finds nothing, although the button has a canvas of
        // its own.
        Assert.Equal((1, new Rect(910, 515, 100, 50)), (_Clicks, button.RectTransform.WorldRect));
    }

    [Fact]
    public void Hits_allow_for_rotation_round_shapes_and_a_z_scale_of_0()
    {
        var bar = Screen.Box().Sized(200, 20).CatchingPointer().Turned(45);
        bar.LocalScale = new Vector3(2, 2, 0);
        var disc = Screen.IconButton("zoom", size: 100, round: true).At(Anchor.BottomLeft);
        App.Step();
        // The scaled bar reaches 200 from its middle and this point is about 170 along it; the
        // next lies as far off across it.
        Assert.Same(bar, App.Interface.HitAt(Middle(bar) + new Vector2(120, -120)));
        Assert.Null(App.Interface.HitAt(Middle(bar) + new Vector2(120, 120)));
        // The disc has its centre at 50, 50 and a radius of 50. This point is 45 away, while 5, 5
        // is about 64 away, inside the square but outside the circle.
        Assert.Same(disc.RectTransform, App.Interface.HitAt(new Vector2(5, 50)));
        Assert.Null(App.Interface.HitAt(new Vector2(5, 5)));
    }

    [Fact]
    public void A_list_that_is_dragged_takes_the_pointer_from_its_button()
    {
        var view = Screen.Scroll().Sized(300, 200);
        var button = Counting(view.Content.AsColumn());
        view.Content.Box().Sized(0, 1000);
        Press(button);
        MoveTo(Middle(button) + new Vector2(0, 20));
        Assert.Equal(20, view.Offset.Y);
        // The pointer is let go after a drag that scrolled the list by 20, so the button gets no
        // click and does not stay pressed.
        Lift();
        Assert.Equal(0, _Clicks);
        Assert.False(button.IsPressed);
    }

    [Fact]
    public void The_gamepad_stays_inside_the_topmost_window()
    {
        Screen.Button("Covered").At(Anchor.Left);
        var row = Ui.Screen("Window", order: 50).Shade().Row(12);
        var (first, second) = (row.Button("Stay"), Counting(row));
        Tap(App.Input[PadButton.DpadLeft]);
        // A second press at the left end would reach Covered if the shade did not keep the gamepad
        // in the window.
        Tap(App.Input[PadButton.DpadLeft]);
        Assert.True(first.IsSelected);

        Tap(App.Input[PadButton.DpadRight]);
        Tap(App.Input[PadButton.ButtonSouth]);
        Assert.Equal((true, 1), (second.IsSelected, _Clicks));

        // This window has no control of its own, yet the press must not fall through to the button
        // below.
        Ui.Screen("Another window", order: 51).Shade();
        Tap(App.Input[PadButton.ButtonSouth]);
        Assert.Equal(1, _Clicks);
    }

    [Fact]
    public void A_tooltip_comes_after_a_rest_and_stays_inside_the_window()
    {
        var button = Counting(Screen).At(Anchor.TopRight).WithTooltip("You need more gold for this upgrade.");
        App.Step();
        MoveTo(Middle(button));
        // The tooltip's canvas is found below the button only once the pointer has rested, so its
        // absence means no tooltip.
        Assert.Null(button.Object.Find<Canvas>(Scope.Descendants));
        App.RunFor(0.5);
        var plate = button.Object.Find<Canvas>(Scope.Descendants)!.RectTransform.WorldRect;
        Assert.True(plate.Max is { X: < 1920, Y: < 1024 });

        MoveTo(Vector2.One);
        // No time runs here, so leaving the button must remove the tooltip at once.
        Assert.Null(button.Object.Find<Canvas>(Scope.Descendants));
    }

    Button Counting(IElement parent) => parent.Button("Count", () => _Clicks++);
}
