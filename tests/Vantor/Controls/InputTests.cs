/*
 * Feeds simulated keys, gamepad controls and mouse movements into an App and checks the actions,
 * touches and window wishes that come out. The constructor enables one map of four actions, which
 * most tests read by name. A test changes controls first and then steps the app, because actions
 * take up the changes frame by frame. Changes made between two steps therefore meet in the same
 * frame.
 */
using Vantor.Controls;

namespace Vantor.Tests.Controls;

public sealed class InputTests : IDisposable
{
    readonly App _App = new();
    readonly ActionMap _Map;

    public InputTests()
    {
        // One string can hold several controls: the four keys of "Steer" form a single binding
        // that yields a vector, with W alone giving (0, 1). Separate strings are alternatives.
        _Map = Input.CreateMap(new ActionMapRecord
        {
            Actions =
            [
                new("Shoot", ActionType.Button, ["<Keyboard>/space", "<Gamepad>/buttonSouth"]),
                new("Steer", ActionType.Value, ["<Gamepad>/rightStick", "<Keyboard>/w <Keyboard>/s <Keyboard>/a <Keyboard>/d"]),
                new("Zoom", ActionType.PassThrough, ["<Mouse>/scroll/y"]),
                new("Confirm", ActionType.Button, ["<Keyboard>/enter", "<Keyboard>/numpadEnter"]),
            ],
        });
        _Map.Enabled = true;
    }

    Input Input => _App.Input;

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_tap_shorter_than_a_frame_still_starts_performs_and_cancels()
    {
        List<string> calls = [];
        _Map["Shoot"].Started += _ => calls.Add($"started {_App.Clock.Frame}");
        _Map["Shoot"].Performed += _ => calls.Add($"performed {_App.Clock.Frame}");
        _Map["Shoot"].Canceled += _ => calls.Add($"canceled {_App.Clock.Frame}");
        // Press and release both happen before the first frame. The release is held back to frame
        // 2, so the action is down for one whole frame, and the third step shows that nothing
        // follows.
        Input[Key.Space].Tap();
        _App.Step(3);
        Assert.Equal(["started 1", "performed 1", "canceled 2"], calls);
    }

    [Fact]
    public void The_strongest_binding_wins()
    {
        // The stick is held at length 0.3 throughout. W has length 1 and wins while down; once it
        // is let go, the stick counts again without a new write.
        Input["<Gamepad>/rightStick"].Write(new Vector2(-0.3f, 0));
        Input[Key.W].Press();
        _App.Step();
        Assert.Equal(Vector2.UnitY, _Map["Steer"].Vector);
        Input[Key.W].Release();
        _App.Step();
        Assert.Equal(new Vector2(-0.3f, 0), _Map["Steer"].Vector);
    }

    [Fact]
    public void Movements_add_up_and_last_one_frame()
    {
        Input.TurnWheel(1);
        Input.TurnWheel(1);
        _App.Step();
        Assert.Equal(2, _Map["Zoom"].Value);
        _App.Step();
        Assert.Equal(0, _Map["Zoom"].Value);
    }

    [Theory]
    [InlineData("focus lost")]
    [InlineData("locked")]
    [InlineData("typing")]
    public void A_held_action_is_released(string by)
    {
        // The key itself stays down throughout. Only one of the three conditions is set in each
        // case, and it alone must release the action.
        Input[Key.Space].Press();
        _App.Step();
        _App.SetFocus(by != "focus lost");
        _Map["Shoot"].Locked = by == "locked";
        Input.IsTyping = by == "typing";
        _App.Step();
        Assert.False(_Map["Shoot"].IsDown);
    }

    [Fact]
    public void The_key_that_ended_typing_drives_nothing_until_it_has_been_let_go()
    {
        Input.IsTyping = true;
        Input[Key.Space].Press();
        _App.Step();
        Input.IsTyping = false;
        _App.Step();
        Assert.False(_Map["Shoot"].IsDown);
        // The tap ends the old hold, so the Press after it is a fresh one. A tap's release may
        // need a frame of its own, hence three steps.
        Input[Key.Space].Tap();
        Input[Key.Space].Press();
        _App.Step(3);
        Assert.True(_Map["Shoot"].IsDown);
    }

    [Theory, InlineData(Key.Enter), InlineData(Key.NumpadEnter)]
    public void Enter_with_Alt_belongs_to_the_window_even_if_Alt_is_let_go_first(Key enter)
    {
        Input[Key.LeftAlt].Press();
        Input[enter].Press();
        _App.Step();
        Assert.Equal((true, false), (Input.WantsFullScreen, _Map["Confirm"].IsDown));
        // Enter is still down when Alt goes. It must not turn into a press of "Confirm" now that
        // it stands alone.
        Input[Key.LeftAlt].Release();
        _App.Step();
        Assert.False(_Map["Confirm"].IsDown);

        // Let go and pressed again between two frames, Enter counts as a new press. The second
        // step leaves room for the release to be seen first.
        Input[enter].Release();
        Input[enter].Press();
        _App.Step(2);
        Assert.Equal((false, true), (Input.WantsFullScreen, _Map["Confirm"].IsDown));
    }

    [Theory]
    [InlineData("over the window", false)]
    [InlineData("on its way to another program", true)]
    [InlineData("while it was elsewhere", true)]
    public void The_gamepad_counts_as_used_until_the_mouse_moves(string how, bool expected)
    {
        Input.MoveMouse(new Vector2(10, 10));
        Input[PadButton.Start].Tap();
        _App.Step(2);
        _App.SetFocus(how != "on its way to another program");
        // The mouse ends at (50, 50) in every case, but only a move while the window has focus
        // takes over from the gamepad. PlaceMouse sets the position without counting as use.
        if (how == "while it was elsewhere")
            Input.PlaceMouse(new Vector2(50, 50));
        else
            Input.MoveMouse(new Vector2(50, 50));
        _App.Step();
        Assert.Equal((expected, new Vector2(50, 50)), (Input.UsesGamepad, Input.MousePosition));
    }

    [Fact]
    public void A_held_mouse_button_is_a_touch()
    {
        Input.MoveMouse(new Vector2(10, 10));
        Input[MouseButton.Right].Press();
        _App.Step();
        Input.MoveMouse(new Vector2(15, 8));
        _App.Step();
        Assert.Equal([new Touch(1, new(15, 8), TouchPhase.Held)], Input.Touches);
    }
}
