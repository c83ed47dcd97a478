/*
 * Presses keys on an App's simulated input and checks what InputControls makes of them. Input
 * reaches the actions when the app steps, so each test steps after a press before it looks at an
 * action or at what a receiver heard.
 */
using Vantor.Controls;
using Zeph.Devices;

namespace Zeph.Tests.Devices;

public sealed class InputControlsTests : IDisposable
{
    readonly App _App = new();
    readonly InputControls _Controls = new();

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_new_map_gets_no_input_until_it_is_enabled()
    {
        _App.Input[Key.W].Press();
        _App.Step();
        Assert.False(_Controls.Player.Forward.IsDown);

        _Controls.Enable();
        // The key is still held from before, so enabling and one step are enough.
        _App.Step();
        Assert.True(_Controls.Player.Forward.IsDown);
        Assert.Equal(Vector2.UnitY, _Controls.Player.StickMovement.Vector);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_scheme_silences_only_the_bindings_of_the_other(bool gamepad)
    {
        _Controls.Enable();
        _Controls.Map.BindingMask = gamepad ? _Controls.GamepadScheme : _Controls.MouseAndKeyboardScheme;
        _App.Input[Key.Space].Press();
        _App.Input[Key.W].Press();
        _App.Step();

        // Space shoots only under the mouse and keyboard scheme, while W moves forward under
        // either mask.
        Assert.Equal((!gamepad, true), (_Controls.Player.Shoot.IsDown, _Controls.Player.Forward.IsDown));
    }

    [Fact]
    public void A_receiver_gets_each_event_once_until_another_replaces_it()
    {
        Receiver first = new(), second = new();
        _Controls.Enable();
        _Controls.Player.AddCallbacks(first);
        _Controls.Player.AddCallbacks(first);
        Tap(Key.Space);
        _Controls.Player.SetCallbacks(second);
        Tap(Key.A);

        // One tap raises three events of an action, so a receiver that was added twice and called
        // twice would have heard six.
        Assert.Equal(["shoot", "shoot", "shoot"], first.Heard);
        // A drives both Left and StickMovement, which makes 2 * 3 = 6 events, and none of them
        // reaches the receiver that was replaced.
        Assert.Equal(["left", "left", "stick", "stick", "left", "stick"], second.Heard);
    }

    void Tap(Key key)
    {
        // The extra frames let both the press and the release come through.
        _App.Input[key].Tap();
        _App.Step(3);
    }

    sealed class Receiver : InputControls.IPlayerActions
    {
        public List<string> Heard { get; } = [];

        public void OnShoot(InputAction action) => Heard.Add("shoot");
        public void OnScrollY(InputAction action) => Heard.Add("scroll");
        public void OnTouchDelta(InputAction action) => Heard.Add("drag");
        public void OnPrimaryTouchContact(InputAction action) => Heard.Add("touch");
        public void OnForward(InputAction action) => Heard.Add("forward");
        public void OnBack(InputAction action) => Heard.Add("back");
        public void OnLeft(InputAction action) => Heard.Add("left");
        public void OnRight(InputAction action) => Heard.Add("right");
        public void OnStickMovement(InputAction action) => Heard.Add("stick");
    }
}
