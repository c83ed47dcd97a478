/*
 * Sends mouse, key and gamepad input to a running battle and reads the effect from the ship's
 * data, the camera and the open windows. The recurring question is who owns an input: the ship
 * while the mouse is captured, the interface while it is free. Several tests therefore hold a
 * control across the change from one to the other. The helpers Press and PointAt act on the shared
 * battle, and Press leaves its control down, so a test that needs it up has to release it.
 */
using Quill.Protocol.Snapshots;
using Quill.Settings;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.UI.Library;
using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Core;
using Zeph.Hud;
using Zeph.Hud.Helm;
using Zeph.Hud.Menus;
using Zeph.Hud.Weapons;
using Zeph.Lifecycle;
using Zeph.Settings;
using Zeph.Signals;
using Zeph.UI;
using Zeph.UI.Windows;
using Zeph.Weapons;

namespace Zeph.Tests.Battle;

/// <summary>Mouse, keys and gamepad in a battle.</summary>
public sealed class DeskTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so each has a battle of its own. The constructor
    /// lets it run for a moment before the first input.
    /// </summary>
    readonly TestBattle _Battle = TestBattle.Range(new("tarrick", 0, -260), new("tarrick", 120, -260, Team: 1));

    public DeskTests() => _Battle.Wait(1.5);

    Input Input => _Battle.App.Input;
    bool IsShooting => _Battle.World.Singleton<LocalInputData>().Shoot;
    float Gear => _Battle.World.EngineOf(_Battle.OwnShip).SelectedGear;
    int ChosenGroup => _Battle.World.Get<SelectedWeaponGroupData>(_Battle.OwnShip).Id;
    static float Heading => Camera.Main!.Transform.Forward.Heading();

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void The_captured_mouse_turns_the_view_as_fast_as_the_player_has_set_it()
    {
        Assert.True(Input.CursorLocked);
        float plain = TurnByMouse(-100);
        _Battle.Get<ISettingsService>().SetValue(SettingNames.MouseSpeed, 2f);
        Assert.InRange(plain, -15, -3);
        // At double speed the same movement has to turn twice as far: if it was -8 degrees before,
        // -16 is expected, give or take half a degree.
        Assert.Equal(2 * plain, TurnByMouse(-100), tolerance: 0.5f);

        // Alt is still held during the next measurement, which is why the mouse no longer turns
        // the view.
        Press(Input[Key.LeftAlt]);
        Assert.False(Input.CursorLocked);
        Assert.Equal(0, TurnByMouse(-100), tolerance: 0.1f);
    }

    [Fact]
    public void The_left_button_fires_only_while_the_mouse_is_captured_and_clicks_only_while_it_is_free()
    {
        var ahead = _Battle.Get<ShipMovementPanelSettings>().Throttle.Ahead;
        PointAt(ahead);
        Press(Input[MouseButton.Left]);
        // The pointer was put over the throttle's button, yet the gear stays at 0: a captured
        // mouse fires and does not click.
        Assert.Equal((true, 0), (IsShooting, Gear));

        Input[MouseButton.Left].Release();
        Press(Input[Key.LeftAlt]);
        PointAt(ahead);
        Press(Input[MouseButton.Left]);
        Assert.Equal((false, 1), (IsShooting, Gear));

        // The press began on the screen, so it does not become a shot when the pointer is taken away.
        Input[Key.LeftAlt].Release();
        // The left button is still down here while the mouse is captured again.
        _Battle.Wait(1.5);
        Assert.Equal((true, false, 1), (Input.CursorLocked, IsShooting, Gear));
    }

    [Fact]
    public void The_menu_takes_pointer_and_keys_and_the_key_that_closes_it_fires_nothing()
    {
        var windows = _Battle.Get<IWindowsService>();
        _Battle.Tap(Key.Escape);
        // With the menu open the W key must not reach the engine, which the gear of 0 shows.
        _Battle.Tap(Key.W);
        Assert.Equal((true, false, 0), (windows.IsWindowActive(typeof(BattleMenuWindow)), Input.CursorLocked, Gear));

        // The arrow moves the choice in the menu and Space confirms it. Space then stays down for
        // more than a second after the menu has closed, and must still not fire.
        _Battle.Tap(Key.RightArrow);
        Press(Input[Key.Space]);
        _Battle.Wait(1);
        Assert.Equal((false, true, false), (windows.AnyWindow, Input.CursorLocked, IsShooting));
    }

    [Fact]
    public void The_menu_of_a_player_who_waits_for_the_others_stays_when_the_last_of_them_arrives()
    {
        var signals = _Battle.Get<SignalBus>();
        // The state changes are fired by hand, to bring about a wait for other players that this
        // battle does not have.
        signals.FireSignal(new StateChangedSignal(GameState.None, GameState.WaitingForPlayers));
        _Battle.Tap(Key.Escape);
        signals.FireSignal(new StateChangedSignal(GameState.WaitingForPlayers, GameState.Preparation));
        _Battle.Wait();
        Assert.IsType<StartMatchUIState>(_Battle.Screen);
        Assert.NotNull(_Battle.Window<BattleMenuWindow>());
    }

    [Fact]
    public void The_gamepads_start_opens_the_menu_and_closes_it()
    {
        var windows = _Battle.Get<IWindowsService>();
        _Battle.Tap(PadButton.Start);
        Assert.True(windows.IsWindowActive(typeof(BattleMenuWindow)));
        _Battle.Tap(PadButton.Start);
        _Battle.Wait(0.5);
        Assert.Equal((false, true), (windows.AnyWindow, Input.CursorLocked));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_box_that_comes_up_has_pointer_and_keys_until_it_is_answered(bool isOfBackend)
    {
        int answers = 0;
        if (isOfBackend)
            GenericMessageBoxScreen.Show(new() { ButtonALabel = "Aye", ButtonAAction = () => answers++ });
        else
            MessageScreen.Show("", "", "", new Choice("Aye", () => answers++));
        // Four quick presses stand for a player who was still firing when the box came up; none of
        // them may count as an answer.
        for (int shot = 0; shot < 4; shot++)
            _Battle.Tap(PadButton.ButtonSouth);
        PointAt(Assert.Single(_Battle.Controls));
        _Battle.Hold(Input[MouseButton.Left], seconds: 1);
        _Battle.Wait(0.6);
        // Neither key may get past the box: W would change the gear and Escape would open the
        // menu.
        _Battle.Tap(Key.W);
        _Battle.Tap(Key.Escape);
        Assert.Equal((0, false, 0, false), (answers, Input.CursorLocked, Gear, _Battle.Get<IWindowsService>().AnyWindow));

        // Tab chooses the button and Space presses it. Space remains held, so the box's answer
        // could turn into a shot if the press were passed on.
        _Battle.Tap(Key.Tab);
        Press(Input[Key.Space]);
        _Battle.Wait(0.3);
        Assert.Equal((1, true, false), (answers, Input.CursorLocked, IsShooting));
    }

    [Fact]
    public void A_window_that_interrupts_a_battle_is_not_answered_by_its_shots()
    {
        int answers = 0;
        var warning = new ForceWarningWindow.SetupData("", "", "", ButtonType.Red, "Aye", ButtonAction: () => answers++);
        _Battle.Get<IWindowsService>().ScheduleWindowOpening(
            typeof(ForceWarningWindow), WindowsParameters.DefaultCritical with { OpensUnasked = true }, warning);
        _Battle.Wait(0.1);
        PointAt(_Battle.InFront<ForceWarningWindow>().ButtonSaying("Aye"));
        // The button goes down right after the window has opened and stays down through all the
        // presses that follow.
        Press(Input[MouseButton.Left]);
        _Battle.Tap(Key.Enter, thenWait: 0.2);
        for (int shot = 0; shot < 3; shot++)
            _Battle.Tap(PadButton.ButtonSouth, thenWait: 0.2);
        Assert.Equal(0, answers);

        _Battle.Wait(1.5);
        // By now the window has been open long enough to take an answer, but this release belongs
        // to a press from before and must not complete a click.
        Input[MouseButton.Left].Release();
        _Battle.Wait(0.1);
        Assert.Equal(0, answers);

        // A fresh press is accepted, which shows that the window was only waiting and not deaf.
        _Battle.Tap(PadButton.ButtonSouth);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void Leaving_by_the_menu_is_announced_and_gives_the_port_its_pointer_and_keys_back()
    {
        var leaves = _Battle.Collect<PlayerLeaveSignal>();
        _Battle.Tap(Key.Escape);
        _Battle.Click("Back to port");
        _Battle.Settle();

        Assert.Single(leaves);
        Assert.False(_Battle.Get<IWindowsService>().AnyWindow);
        Assert.Equal((false, true), (Input.CursorLocked, _Battle.App.Interface.Focus.Navigates));
    }

    [Fact]
    public void A_gamepad_steers_looks_chooses_zooms_and_fires()
    {
        var zooms = _Battle.Collect<ZoomChangedSignal>();
        int firstGroup = ChosenGroup;
        float heading = Heading;
        // The stick's values are turned into steps: 0.8 forward becomes half ahead and 0.55
        // sideways becomes no rudder, as the (0, 0.5) below shows.
        Input.LeftStick.Report(new Vector2(0.55f, 0.8f));
        Input.RightStick.Report(-Vector2.UnitX);
        _Battle.Tap(PadButton.RightShoulder, thenWait: 0.2);
        _Battle.Tap(PadButton.LeftTrigger, thenWait: 0.2);
        Press(Input[PadButton.RightTrigger]);

        Assert.Equal(new Vector2(0, 0.5f), _Battle.World.Singleton<LocalInputData>().ShipMovement);
        Assert.InRange(Maths.DeltaAngle(heading, Heading), -150, -20);
        Assert.NotEqual(firstGroup, ChosenGroup);
        // One tap of the trigger has to give exactly one signal, for zooming in.
        Assert.Equal([new ZoomChangedSignal(true)], zooms);
        Assert.True(IsShooting);
    }

    [Fact]
    public void Keys_work_while_the_screen_is_hidden_but_not_for_a_button_that_is_locked()
    {
        var panel = _Battle.Get<WeaponPanelSettings>();
        int firstGroup = ChosenGroup;
        _Battle.Tap(Key.H);
        _Battle.Tap(Key.Digit2);
        int secondGroup = ChosenGroup;
        Assert.NotEqual(firstGroup, secondGroup);
        Assert.Equal(0, panel.FireButton.RectTransform.Opacity);

        // The lock is set on the button on the screen, yet it has to stop the key as well: Digit1
        // leaves the second group chosen.
        panel.WeaponGroupButtons[0].Button.Interactable = false;
        _Battle.Tap(Key.Digit1);
        _Battle.Tap(Key.H);
        Assert.Equal((secondGroup, 1), (ChosenGroup, panel.FireButton.RectTransform.Opacity));
    }

    /// <summary>
    /// Returns the signed turn in degrees that a sideways move of the mouse causes, negative to the
    /// left. The mouse is first brought to a fixed place and given half a second, so that the turn
    /// from getting there does not enter the result.
    /// </summary>
    float TurnByMouse(float pixels)
    {
        Input.MoveMouse(new Vector2(900, 500));
        _Battle.Wait(0.5);
        float before = Heading;
        Input.MoveMouse(new Vector2(900 + pixels, 500));
        _Battle.Wait(0.5);
        return Maths.DeltaAngle(before, Heading);
    }

    void PointAt(IElement element) => Input.MoveMouse(element.RectTransform.WorldRect.Center);

    void Press(Control control)
    {
        control.Press();
        _Battle.Wait(0.2);
    }
}
