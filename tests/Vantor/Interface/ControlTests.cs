using Vantor.Controls;
using Vantor.Interface;

namespace Vantor.Tests.Interface;

public sealed class ControlTests : ScreenTest
{
    [Fact]
    public void A_toggle_reports_real_changes_including_those_made_by_code()
    {
        List<bool> heard = [];
        var toggle = Screen.Toggle(changed: heard.Add);
        Click(toggle);
        toggle.IsOn = true;
        toggle.IsOn = false;
        toggle.SetWithoutEvent(true);
        Assert.Equal([true, false], heard);
    }

    [Fact]
    public void Of_a_few_words_one_is_chosen_and_cannot_be_clicked_off()
    {
        List<int> heard = [];
        var words = Screen.Segments(["Game", "Sound"], changed: heard.Add);
        Click(words.Toggles[1]);
        Click(words.Toggles[1]);
        Assert.Equal([1], heard);
        Assert.Equal([false, true], words.Toggles.Select(toggle => toggle.IsOn));
    }

    [Fact]
    public void A_slider_follows_the_pointer_beyond_its_ends_and_steps_by_key()
    {
        var slider = Screen.Slider(min: 10, max: 20).Sized(230, 48).With(slider => slider.WholeNumbers = true);
        Press(slider);
        MoveTo(Middle(slider) + new Vector2(44, 0));
        Assert.Equal(17, slider.Value);
        MoveTo(Vector2.One);
        Lift();
        Assert.Equal(10, slider.Value);

        Tap(Key.RightArrow);
        Tap(Key.RightArrow);
        Assert.Equal((11, 0.1f), (slider.Value, slider.Fill!.AnchorMax.X));
    }

    [Fact]
    public void A_dropdown_opens_upwards_at_the_bottom_and_closes_by_choice_escape_or_a_press_elsewhere()
    {
        List<int> heard = [];
        var behind = Screen.Toggle().At(Anchor.TopLeft);
        var dropdown = Screen.Dropdown(["One", "Two", "Three"], changed: heard.Add).At(Anchor.Bottom).Sized(200, 46);
        Click(dropdown);
        Click(dropdown.Object.FindAll<Button>(Scope.Descendants)[2]);
        Assert.Equal((false, "Three"), (dropdown.IsOpen, dropdown.Caption.Value));

        Click(dropdown);
        App.Input[Key.Escape].Tap();
        App.Step();
        Assert.Equal((false, true), (dropdown.IsOpen, App.Interface.UsedCancel));

        Click(dropdown);
        Click(behind);
        Assert.Equal((false, false), (dropdown.IsOpen, behind.IsOn));

        Tap(Key.Tab);
        Tap(Key.Tab);
        Tap(Key.Enter);
        Tap(Key.UpArrow);
        Tap(Key.Enter);
        Assert.Equal([2, 1], heard);
    }

    [Fact]
    public void A_field_edits_whole_letters_and_keeps_the_keyboard_from_the_game()
    {
        string? submitted = null;
        var field = Screen.Field("North wind", maxLength: 14).Sized(400, 50);
        field.Submitted += value => submitted = value;
        Click(field);
        Assert.True(App.Input.IsTyping);

        Type("e\u0301😀 and more");
        Assert.Equal("North winde\u0301😀", field.Value);
        Tap(Key.Backspace);
        Tap(Key.LeftArrow, with: Key.LeftShift);
        Assert.Equal("e\u0301", field.Selection);
        Tap(Key.X, with: Key.LeftCtrl);
        Tap(Key.Backspace, with: Key.LeftCtrl);
        Tap(Key.Home);
        Tap(Key.V, with: Key.LeftCtrl);
        Tap(Key.Enter);
        Assert.Equal("e\u0301North ", submitted);

        Tap(Key.Escape);
        Assert.False(App.Input.IsTyping);
    }

    [Fact]
    public void An_unfinished_word_is_seen_in_place_of_the_selection_and_typed_when_the_field_is_left()
    {
        var field = Screen.Field("North wind", maxLength: 10).Sized(400, 50);
        field.Activate();
        field.MoveCaret(5, selecting: true);
        App.Input.Word = new UnfinishedWord("바다", 1, 2);
        App.Step();
        Assert.Equal(("North바다", "North wind"), (field.Display.Value, field.Value));
        var word = field.WordMark.RectTransform.WorldRect;
        var mark = field.SelectionMark.RectTransform.WorldRect;
        Assert.Equal((word.Max.X, word.Center.X), (mark.Max.X, mark.X));

        Screen.Button("A window has opened").Select();
        Assert.Equal(("North바다", "North바다"), (field.Display.Value, field.Value));
    }

    [Fact]
    public void A_field_for_integers_drops_all_else()
    {
        var field = Screen.Field().Sized(200, 50).With(field => field.IntegersOnly = true);
        field.Activate();
        Type("-1a2-\n3");
        Assert.Equal("-123", field.Value);
    }

    [Fact]
    public void A_long_list_builds_only_the_rows_in_sight_and_stays_in_range_when_it_shrinks()
    {
        int built = 0;
        List<Vector2> heard = [];
        var view = Screen.Scroll().Sized(300, 200);
        var rows = view.Rows(50, list => list.Label($"{built++}"), (row, index) => row.Value = $"Row {index}");
        view.Changed += heard.Add;
        rows.Count = 10_000;
        App.Step();
        view.NormalizedPosition = new Vector2(0, -0.01f);
        App.Step();
        Assert.Equal([Vector2.Zero], heard);
        Assert.Equal(("Row 9999", 440), (rows.RowOf(9999)!.Value, rows.RowOf(9999)!.RectTransform.WorldRect.Y));

        MoveTo(Middle(view));
        App.Input.TurnWheel(1);
        App.RunFor(1);
        Assert.Equal(view.Range.Y - 90, view.Offset.Y, 0.1f);
        Assert.InRange(built, 4, 8);

        rows.Count = 2;
        App.Step();
        Assert.Equal((0, "Row 0"), (view.Offset.Y, rows.RowOf(0)!.Value));
    }

    [Theory]
    [InlineData("Dive", "V", "L3")]
    [InlineData("Chat", "T", "")]
    [InlineData("NextWeapon", "", "RB")]
    [InlineData("Esc", "Esc", "B")]
    [InlineData("LMB", "LMB", "")]
    public void A_key_cap_shows_what_the_device_in_use_has_for_its_action(string key, string onKeyboard, string onGamepad)
    {
        App.Input.CreateMap(new ActionMapRecord
        {
            Actions =
            [
                new("Dive", ActionType.Button, ["<Keyboard>/v", "<Gamepad>/leftStickPress"]),
                new("Chat", ActionType.Button, ["<Keyboard>/t"]),
                new("NextWeapon", ActionType.Button, ["<Gamepad>/rightShoulder"]),
            ],
        });
        var hint = Screen.KeyCap(key);
        App.RunFor(0.5);
        Assert.Equal((onKeyboard, onKeyboard != ""), (hint.Caption.Value, hint.Cap.Active));

        App.Input[PadButton.Start].Tap();
        App.RunFor(0.5);
        Assert.Equal((onGamepad, onGamepad != ""), (hint.Caption.Value, hint.Cap.Active));
    }

    [Fact]
    public void The_key_cap_of_a_button_hides_while_its_key_presses_another_with_the_focus_ring()
    {
        var column = Screen.Column(8);
        var hint = column.Button("Battle").KeyCap("Space");
        var listed = column.KeyCap("Space");
        column.Button("Shop");
        List<(bool, bool)> shown = [];
        foreach (var key in new[] { Key.A, Key.DownArrow, Key.DownArrow })
        {
            Tap(key);
            App.RunFor(0.5);
            shown.Add((hint.Cap.Active, listed.Cap.Active));
        }

        Assert.Equal([(true, true), (true, true), (false, true)], shown);
    }

    [Fact]
    public void The_overlay_opens_with_F12_and_shows_a_page_that_was_added()
    {
        App.Interface.Overlay.AddPage("Start-up", page => page.Line("<b>Loading", "12 ms"));
        Tap(Key.F12);
        var overlay = App.Stage.Persistent.Roots.Single();
        Click(overlay.Find<ToggleGroup>(Scope.Descendants)!.Toggles[^1]);
        App.Step();
        Assert.Contains(overlay.FindAll<Text>(Scope.Descendants), text => text.Value == "<b>Loading");

        Tap(Key.F12);
        Assert.False(overlay.IsAlive());
    }
}
