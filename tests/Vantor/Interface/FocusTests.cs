/*
 * Drives the focus ring with gamepad buttons and keys, and checks which control it ends on. A test
 * builds its controls on Screen or on further screens from Ui.Screen, sends input mostly through
 * Pad, and then compares Selected with the control it expects. The order of the presses matters,
 * because the ring's next place depends on where it has been and on what the clicked handlers show
 * or hide. Several tests change visibility or Focus.Navigates between presses and expect the ring
 * to follow without further input.
 */
using Vantor.Controls;
using Vantor.Interface;

namespace Vantor.Tests.Interface;

public sealed class FocusTests : ScreenTest
{
    /// <summary>
    /// Read anew at each use, so an assertion sees the focus as the latest input left it.
    /// </summary>
    Selectable? Selected => App.Interface.Focus.Selected;

    [Fact]
    public void The_gamepad_walks_a_scrolling_list_to_its_end_before_it_reaches_the_button_below()
    {
        var column = Screen.Column().Sized(400, 0);
        var view = column.Scroll().Sized(0, 200);
        view.Content.AsColumn(40);
        // Twelve rows of 60 need at least 720 in a view 200 high, so the later ones start out of
        // sight. ToList is needed because the query builds a row whenever it is enumerated.
        var rows = Enumerable.Range(0, 12).Select(_ => view.Content.ListRow(height: 60)).ToList();
        var done = column.Button("Done");

        foreach (var row in rows)
        {
            Pad(PadButton.DpadDown);
            Assert.Same(row, Selected);
            // Selection alone would also pass if the list stood still, so the row's middle must
            // lie in the viewport as well.
            Assert.True(view.Viewport.WorldRect.Contains(Middle(row)));
        }

        Pad(PadButton.DpadDown);
        Assert.Same(done, Selected);
    }

    [Fact]
    public void The_ring_follows_into_a_window_and_comes_back_to_where_it_was()
    {
        var row = Screen.Row(20);
        row.Button("First");
        var opener = row.Button("Open");
        var cover = Ui.Screen("Window", 50).Shown(false);
        cover.Shade();
        var window = cover.Window("Title", close: () => { });
        var done = window.Footer.Button("Done", () => cover.Shown(false), ButtonKind.Primary);
        opener.Clicked += () => cover.Shown(true);

        // The ring moves from First to Open, and the last press clicks Open, which shows the
        // cover. Done must then have the ring without another press.
        Pad(PadButton.ButtonSouth, PadButton.DpadRight, PadButton.ButtonSouth);
        Assert.Same(done, Selected);
        // Pressing Done hides its own window, and the ring goes back to Open, not to First at the
        // start of the row.
        Pad(PadButton.ButtonSouth);
        Assert.Same(opener, Selected);
    }

    [Fact]
    public void The_ring_goes_to_what_a_new_screen_brings_and_not_to_the_header_that_stays()
    {
        var column = Screen.Column(20);
        var gold = column.Button("Gold");
        var port = column.Column(20);
        var opener = port.Button("Profile");
        var profile = column.Column(20).Shown(false);
        var rename = profile.Button("Rename");
        opener.Clicked += () => Switch(toPort: false);
        rename.Clicked += () => Switch(toPort: true);

        // Ends on Gold, which stays visible through both switches. The ring has thus been on the
        // header before each change, yet must go to the control that the change brings.
        Pad(PadButton.DpadDown, PadButton.DpadDown, PadButton.DpadUp);
        Assert.Same(gold, Selected);
        Pad(PadButton.DpadDown, PadButton.ButtonSouth);
        Assert.Same(rename, Selected);
        Pad(PadButton.DpadUp, PadButton.DpadDown, PadButton.ButtonSouth);
        Assert.Same(opener, Selected);

        void Switch(bool toPort)
        {
            port.Shown(toPort);
            profile.Shown(!toPort);
        }
    }

    [Fact]
    public void The_ring_leaves_the_tab_for_the_screen_that_it_opens_even_if_that_fades_in_late()
    {
        var tab = Screen.Button("Fleet");
        var fleet = Ui.Screen("Fleet", 50).Column(20).At(Anchor.Bottom);
        // An opacity of 0 keeps the ring out of the column, although its controls are there and
        // Enter has been asked for.
        var fade = fleet.Add(new CanvasGroup { Alpha = 0 });
        // Stands before the button, yet the ring is expected on Ship, so entering a screen passes
        // over a text field.
        fleet.Field();
        var ship = fleet.Button("Ship");
        tab.Clicked += () => App.Interface.Focus.Enter([fleet]);

        Pad(PadButton.ButtonSouth, PadButton.ButtonSouth);
        Assert.Same(tab, Selected);
        // Nothing is pressed from here on. The earlier Enter must still be waiting and be carried
        // out once the column can be seen.
        fade.Alpha = 1;
        App.Step(2);
        Assert.Same(ship, Selected);
    }

    [Fact]
    public void After_a_window_that_opened_over_a_new_screen_the_ring_goes_into_the_screen()
    {
        var tab = Screen.Button("Fleet").At(Anchor.Top);
        var fleet = Screen.Column(20).At(Anchor.Bottom).Shown(false);
        var ship = fleet.Button("Ship");
        var cover = Ui.Screen("Window", 50).Shown(false);
        cover.Shade();
        var footer = cover.Window("Reward", close: () => { }).Footer;
        footer.Button("Share");
        var done = footer.Button("Done", () => cover.Shown(false), ButtonKind.Primary);
        tab.Clicked += () =>
        {
            // Enter comes before the cover is shown, so the window takes the ring while the move
            // into the new column is still due.
            App.Interface.Focus.Enter([fleet.Shown(true)]);
            cover.Shown(true);
        };

        // The last two presses go from Done to Share and back. Moving about in the window must not
        // make the ring forget the column it was to enter, or return it to the tab.
        Pad(PadButton.ButtonSouth, PadButton.ButtonSouth, PadButton.DpadLeft, PadButton.DpadRight);
        Assert.Same(done, Selected);
        Pad(PadButton.ButtonSouth);
        Assert.Same(ship, Selected);
    }

    [Fact]
    public void Beyond_the_end_of_a_row_of_tabs_the_ring_does_not_jump_to_another_panel()
    {
        var tabs = Ui.Screen("Tabs", 50).Row(20).At(Anchor.Bottom);
        tabs.Button("Port");
        var last = tabs.Button("Shop");
        Screen.Button("Buy").At(Anchor.TopRight);

        // Buy lies up and to the right of this tab, so it is in the direction of the presses, but
        // belongs to another panel.
        last.Select();
        Pad(PadButton.DpadRight, PadButton.DpadRight);
        Assert.Same(last, Selected);
    }

    [Fact]
    public void When_a_button_goes_the_ring_returns_to_where_it_was_and_not_to_the_main_button()
    {
        var row = Screen.Row(20);
        row.Button("Buy", kind: ButtonKind.Primary);
        var first = row.Button("First gift");
        var second = row.Button("Second gift");
        second.Clicked += () => second.Shown(false);

        // Ends on Second gift by way of First gift. Clicking it hides it, and the ring returns to
        // the control it came from, though Buy is the primary one.
        Pad(PadButton.DpadRight, PadButton.DpadRight, PadButton.DpadRight);
        Assert.Same(second, Selected);
        Pad(PadButton.ButtonSouth);
        Assert.Same(first, Selected);
    }

    [Fact]
    public void A_button_in_a_row_is_reached_and_a_bare_one_gets_a_ring_and_its_tooltip()
    {
        var row = Screen.ListRow().Sized(600, 78);
        row.Spacer();
        var bare = row.Box().Sized(48).Add(new Button()).WithTooltip("Invite");

        // The first press selects the row itself and the second the button inside it, which is why
        // DpadLeft later leads back to the row.
        Pad(PadButton.DpadRight, PadButton.DpadRight);
        App.RunFor(Motion.TooltipDelay);

        Assert.Same(bare, Selected);
        // The ring is known by its border colour among the shapes below the button, since the bare
        // button was given no plate here.
        Assert.Contains(bare.Object.FindAll<Shape>(Scope.Descendants), ring => ring.BorderColor == Palette.SignalHi);
        Assert.True(bare.Object.Get<Tooltip>()!.IsShown);
        Pad(PadButton.DpadLeft);
        Assert.Same(row, Selected);
    }

    [Fact]
    public void A_focused_control_shows_the_note_of_what_it_contains()
    {
        var row = Screen.ListRow().Sized(600, 78);
        var rank = row.Label("7.00").WithTooltip("The fleet's best rank");
        row.Spacer();
        var button = row.Box().Sized(48).Add(new Button()).WithTooltip("Invite");

        Pad(PadButton.DpadRight);
        App.RunFor(Motion.TooltipDelay);
        Assert.Same(row, Selected);
        // The pair is the label's tooltip, then the button's. The focused row shows the note of
        // its label, but not that of the button, which can be focused itself.
        Assert.Equal((true, false), Shown());

        Pad(PadButton.DpadRight);
        App.RunFor(Motion.TooltipDelay);
        Assert.Equal((false, true), Shown());

        (bool, bool) Shown() => (rank.Object.Get<Tooltip>()!.IsShown, button.Object.Get<Tooltip>()!.IsShown);
    }

    [Fact]
    public void A_long_text_scrolls_by_gamepad_and_by_page_key()
    {
        var view = Screen.Scroll().Sized(400, 200);
        // There is no control in this content, so the arrows have nothing to select and scroll the
        // view instead.
        view.Content.AsColumn().Box().Sized(0, 2000);
        App.Step(2);

        Pad(PadButton.DpadDown, PadButton.DpadDown);
        float byPad = view.Offset.Y;
        Tap(Key.PageDown);
        App.RunFor(1);

        Assert.InRange(byPad, 50, 100);
        // The page key must add more than the 200 that the view is high, where two arrow presses
        // together gave 50 to 100.
        Assert.True(view.Offset.Y > byPad + 200);
    }

    [Fact]
    public void A_field_takes_pasted_text_of_any_script_and_an_arrow_leaves_it()
    {
        var column = Screen.Column(20).Sized(400, 0);
        var field = column.Field();
        var below = column.Button("Apply");
        // The line break at the end must not reach the field's value, while both scripts must.
        App.Input.Clipboard = "Шторм海風\n";

        Tap(Key.Tab);
        Tap(Key.V, with: Key.LeftCtrl);
        Tap(Key.DownArrow);

        Assert.Equal("Шторм海風", field.Value);
        Assert.Same(below, Selected);
    }

    [Fact]
    public void A_gamepad_submits_a_field_with_the_button_that_presses_controls()
    {
        var field = Screen.Field();
        List<string> submitted = [];
        field.Submitted += submitted.Add;
        field.Value = "HARBOUR";
        field.Activate();
        Pad(PadButton.ButtonSouth);
        Assert.Equal(["HARBOUR"], submitted);
    }

    [Fact]
    public void A_gamepad_sees_the_ring_as_soon_as_it_may_move_one()
    {
        App.Interface.Focus.Navigates = false;
        // This part is transparent and holds no control, so the Enter below cannot be met. It must
        // not keep the ring from Resume later.
        var hiddenPart = Ui.Screen("Hud").Column();
        hiddenPart.Add(new CanvasGroup { Alpha = 0 });
        App.Interface.Focus.Enter([hiddenPart]);
        var resume = Screen.Button("Resume");
        Pad(PadButton.Start);
        Assert.False(App.Interface.Focus.IsShown);

        // No button follows. The earlier press of Start is enough for the ring to appear once
        // navigation is allowed.
        App.Interface.Focus.Navigates = true;
        App.RunFor(0.4);
        Assert.Equal((true, resume), (App.Interface.Focus.IsShown, Selected));
    }

    [Fact]
    public void What_steered_the_ship_moves_no_ring_until_it_has_been_released()
    {
        var row = Screen.Row();
        var (stay, leave) = (row.Button("Stay"), row.Button("Leave"));
        Pad(PadButton.Start);
        App.Interface.Focus.Navigates = false;
        // Stick and Tab are held down before navigation is allowed, and stay held for the whole
        // first check.
        App.Input.LeftStick.Report(Vector2.UnitX);
        App.Input[Key.Tab].Press();
        App.RunFor(0.5);
        stay.Select();
        App.Interface.Focus.Navigates = true;
        App.RunFor(1);
        Assert.Same(stay, Selected);

        App.Input.LeftStick.Report(Vector2.Zero);
        App.Input[Key.Tab].Release();
        // Time has to pass between release and the next push, so that the stick is seen at rest.
        // Only then does the same push move the ring from Stay to Leave.
        App.RunFor(0.1);
        App.Input.LeftStick.Report(Vector2.UnitX);
        App.RunFor(0.2);
        Assert.Same(leave, Selected);
    }

    void Pad(params PadButton[] buttons)
    {
        foreach (var button in buttons)
        {
            Tap(App.Input[button]);
            // Lets what a press has started, such as a new screen or a scrolling list, take effect
            // before the next press or assertion.
            App.RunFor(0.4);
        }
    }
}
