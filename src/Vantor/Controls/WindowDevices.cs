using Raylib_cs;

namespace Vantor.Controls;

/// <summary>Reports what the window has heard of keyboard, mouse and the first gamepad.</summary>
sealed class WindowDevices(Window window, Input input)
{
    const float StickDeadZone = 0.18f;

    static readonly Key[] _Keys = Enum.GetValues<Key>();
    static readonly MouseButton[] _MouseButtons = Enum.GetValues<MouseButton>();
    static readonly PadButton[] _PadButtons = Enum.GetValues<PadButton>();

    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    public void LockCursor(bool locked)
    {
        if (locked)
            Raylib.DisableCursor();
        else
            Raylib.EnableCursor();
    }

    public void Report(bool hasFocus)
    {
        ReportKeyboard();
        ReportMouse();
        ReportGamepad(hasFocus && Raylib.IsGamepadAvailable(0));
    }

    void ReportKeyboard()
    {
        // The queue also holds keys that are up again.
        for (int code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
        {
            if (Enum.IsDefined((Key)code))
                input[(Key)code].Press();
        }

        foreach (var key in _Keys)
        {
            input[key].Report(Raylib.IsKeyDown((KeyboardKey)key) ? 1 : 0);
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)key))
                input[key].ReportRepeat();
        }

        for (int character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            input.Type(char.ConvertFromUtf32(character));
    }

    void ReportMouse()
    {
        var position = Raylib.GetMousePosition();
        var pixelsPerPoint = new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight())
            / Vector2.Max(new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), Vector2.One);
        input.MoveMouse(position with { Y = Raylib.GetScreenHeight() - position.Y } * pixelsPerPoint);
        input.TurnWheel(Raylib.GetMouseWheelMoveV().Y);

        foreach (var button in _MouseButtons)
        {
            if (window.Presses.Contains(button))
                input[button].Press();
            input[button].Report(Raylib.IsMouseButtonDown((Raylib_cs.MouseButton)button) ? 1 : 0);
        }
    }

    void ReportGamepad(bool present)
    {
        foreach (var button in _PadButtons)
            input[button].Report(present && Raylib.IsGamepadButtonDown(0, (GamepadButton)button) ? 1 : 0);
        input.LeftStick.Report(present ? Stick(GamepadAxis.LeftX, GamepadAxis.LeftY) : Vector2.Zero);
        input.RightStick.Report(present ? Stick(GamepadAxis.RightX, GamepadAxis.RightY) : Vector2.Zero);
    }

    static Vector2 Stick(GamepadAxis x, GamepadAxis y)
    {
        var tilt = new Vector2(Raylib.GetGamepadAxisMovement(0, x), -Raylib.GetGamepadAxisMovement(0, y));
        return tilt.Normalized() * Maths.InverseLerp(StickDeadZone, 1, tilt.Length());
    }
}
