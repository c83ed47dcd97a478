namespace Vantor.Controls;

/// <summary>Keys by their place on a US keyboard, numbered as the window reports them.</summary>
public enum Key
{
    Space = 32, Quote = 39, Comma = 44, Minus, Period, Slash,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Semicolon = 59, Equal = 61,
    A = 65, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    LeftBracket, Backslash, RightBracket, Backquote = 96,
    Escape = 256, Enter, Tab, Backspace, Insert, Delete, RightArrow, LeftArrow, DownArrow, UpArrow, PageUp, PageDown, Home, End,
    F1 = 290, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    NumpadEnter = 335,
    LeftShift = 340, LeftCtrl, LeftAlt, LeftMeta, RightShift, RightCtrl, RightAlt, RightMeta,
}

public enum MouseButton { Left, Right, Middle }

/// <summary>Numbered as the window reports them.</summary>
public enum PadButton
{
    DpadUp = 1, DpadRight, DpadDown, DpadLeft,
    ButtonNorth, ButtonEast, ButtonSouth, ButtonWest,
    LeftShoulder, LeftTrigger, RightShoulder, RightTrigger,
    Select, Home, Start, LeftStickPress, RightStickPress,
}

public enum TouchPhase { Began, Held, Ended }

/// <summary>A pointer that is down, in pixels from the lower left corner. A mouse button's id is its <see cref="MouseButton"/>.</summary>
public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase);
