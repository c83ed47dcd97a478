/*
 * Puts bursts of key, text and mouse events into the app's input queue, steps some frames and
 * checks what fields, buttons and frame handlers made of them. The queue has to spread a burst
 * over frames and keep its order, so the count given to App.Step must be large enough for the
 * whole burst to drain. The Press, Click and Type(string) helpers of ScreenTest step the app
 * themselves and would break up a burst, so these tests write to Queue directly or through the
 * Type overload at the end.
 */
using Vantor.Controls;
using Vantor.Interface;

namespace Vantor.Tests.Interface;

/// <summary>All that a player does during one long frame comes at once, and must still work as if frames were short.</summary>
public sealed class QuickInputTests : ScreenTest
{
    InputQueue Queue => App.Input.Queue;

    [Fact]
    public void What_is_typed_reaches_the_field_whole_and_in_its_order()
    {
        List<string> sent = [];
        var field = Screen.Field().Sized(400, 50);
        field.Submitted += text =>
        {
            // Emptying the field in the middle of the burst keeps "aye" out of the second message,
            // so the letters after Enter must not arrive before this handler has run.
            sent.Add(text);
            field.Value = "";
        };
        field.Activate();
        Type(("aye", null), ("x", Key.Backspace), ("", Key.Enter), ("see you", Key.Enter), ("soon", null));
        App.Step(12);
        Assert.Equal(["aye", "see you"], sent);
        Assert.Equal("soon", field.Value);
    }

    [Fact]
    public void The_text_of_an_input_method_takes_no_key_press_with_it()
    {
        var field = Screen.Field("ab").Sized(400, 50);
        field.Activate();
        Queue.Press(App.Input[Key.Backspace]);
        // No letter key announces this text. The held Backspace still turns "ab" into "a", and the
        // é is added after it.
        Queue.Type("é");
        Queue.Release(App.Input[Key.Backspace]);
        App.Step(4);
        Assert.Equal("aé", field.Value);
    }

    [Theory, InlineData("click"), InlineData("Escape"), InlineData("focus lost")]
    public void What_was_typed_before_the_player_left_the_field_is_in_it(string way)
    {
        var column = Screen.Column(20);
        var (field, next) = (column.Field().Sized(400, 50), column.Field().Sized(400, 50));
        field.Activate();
        App.Step(2);
        Type(("aye", way == "Escape" ? Key.Escape : null));
        if (way == "click")
        {
            Queue.MoveMouse(Middle(next));
            Queue.Press(App.Input[MouseButton.Left]);
        }

        // Nothing has been stepped since the letters were queued, so a lost focus overtakes them;
        // they must reach the field all the same.
        App.SetFocus(way != "focus lost");
        App.Step(4);
        Assert.Equal(("aye", ""), (field.Value, next.Value));
    }

    [Fact]
    public void What_follows_the_key_that_opens_a_field_is_typed_into_it_and_drives_nothing()
    {
        int steps = 0;
        var field = Screen.Field().Sized(400, 50);
        App.Frame += () =>
        {
            // WasPressed tells of one frame, so the two w of "wwt" count as 2 only if they fall
            // into different frames. Those of "with" and "wind" come after T has activated the
            // field and must not count.
            steps += App.Input[Key.W].WasPressed ? 1 : 0;
            if (App.Input[Key.T].WasPressed)
                field.Activate();
        };
        Type(("wwt", null), ("with wind", null));
        App.Step(12);
        Assert.Equal((2, "with wind"), (steps, field.Value));
    }

    [Fact]
    public void The_key_that_opens_a_field_types_nothing_however_long_it_is_held()
    {
        var field = Screen.Field().Sized(400, 50);
        App.Frame += () =>
        {
            if (App.Input[Key.T].WasPressed)
                field.Activate();
        };
        Queue.Press(App.Input[Key.T], "t");
        HoldAndRelease(Key.T, "t");
        Queue.PressLetter(App.Input[Key.A]);
        Queue.Type("a");
        HoldAndRelease(Key.A, "a");
        // One a from the press and two from the repeats. The t of the press and its two repeats
        // are dropped, although the field is active by the time they repeat.
        Assert.Equal("aaa", field.Value);

        void HoldAndRelease(Key key, string text)
        {
            for (int i = 0; i < 2; i++)
            {
                App.Step(4);
                Queue.Repeat(App.Input[key]);
                Queue.Type(text);
            }

            Queue.Release(App.Input[key]);
            App.Step(4);
        }
    }

    [Fact]
    public void AltGr_types_its_letters_even_if_it_repeats_itself_first()
    {
        var field = Screen.Field().Sized(400, 50);
        field.Activate();
        Queue.Press(App.Input[Key.RightAlt]);
        App.Step(2);
        Queue.Repeat(App.Input[Key.RightAlt]);
        Queue.Press(App.Input[Key.Q]);
        Queue.Type("@");
        App.Step(4);
        Assert.Equal("@", field.Value);
    }

    [Fact]
    public void Each_click_counts_where_the_mouse_was_at_the_time()
    {
        List<string> clicked = [];
        var row = Screen.Row(20);
        Button[] buttons = [.. "ab".Select(name => row.Button($"{name}", () => clicked.Add($"{name}")))];
        App.Step(2);
        // The second b in a row shows that two clicks on the same spot are not merged into one.
        foreach (var button in (ReadOnlySpan<Button>)[buttons[0], buttons[1], buttons[1], buttons[0]])
        {
            Queue.MoveMouse(Middle(button));
            Queue.Press(App.Input[MouseButton.Left]);
            Queue.Release(App.Input[MouseButton.Left]);
        }

        // By then, the mouse has left the window.
        Queue.MoveMouse(Vector2.Zero);
        Queue.PlaceMouse(Vector2.Zero);
        App.Step(12);
        Assert.Equal(["a", "b", "b", "a"], clicked);
    }

    [Fact]
    public void At_sea_keys_that_go_down_together_are_heard_together_and_none_is_lost()
    {
        List<(bool Steers, bool Fires)> frames = [];
        App.Frame += () => frames.Add((App.Input[Key.W].WasPressed, App.Input[MouseButton.Left].WasPressed));
        App.Input.CursorLocked = true;
        for (int i = 0; i < 2; i++)
        {
            // Both presses share a frame and both releases the next. W cannot go down again before
            // it is up, so the second round waits for the third frame: eight events take four
            // frames.
            Queue.Press(App.Input[Key.W]);
            Queue.Press(App.Input[MouseButton.Left]);
            Queue.Release(App.Input[MouseButton.Left]);
            Queue.Release(App.Input[Key.W]);
        }

        App.Step(4);
        Assert.Equal([(true, true), (false, false), (true, true), (false, false)], frames);
    }

    /// <summary>Letters, each by its key, and a key that types nothing.</summary>
    void Type(params (string Letters, Key? Last)[] parts)
    {
        foreach (var (letters, last) in parts)
        {
            // Key names are single letters here. Enum.Parse would read a digit as the number of an
            // enum member, and it throws for a character that names no key.
            foreach (char letter in letters)
                Tap(letter == ' ' ? Key.Space : Enum.Parse<Key>(letter.ToString(), ignoreCase: true), letter.ToString());
            if (last is { } key)
                Tap(key, "");
        }

        void Tap(Key key, string text)
        {
            if (text.Length > 0)
            {
                Queue.PressLetter(App.Input[key]);
                Queue.Type(text);
            }
            else
            {
                Queue.Press(App.Input[key]);
            }

            Queue.Release(App.Input[key]);
        }
    }
}
