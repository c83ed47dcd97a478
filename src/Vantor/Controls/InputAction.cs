namespace Vantor.Controls;

/// <summary>
/// What the player wants to do, whichever control is used for it. The strongest binding wins. Events come at the frame's start.
/// </summary>
public sealed class InputAction
{
    readonly Input _Input;
    readonly ActionType _Type;
    readonly Control[][] _Bindings;
    readonly string[] _Schemes;
    readonly Control[] _KeyBinding, _PadBinding;
    Vector2 _FromScreen;
    bool _WasDown, _AwaitsRelease;

    internal InputAction(Input input, ActionRecord record)
    {
        _Input = input;
        Name = record.Name;
        _Type = record.Type;
        _Bindings = [.. record.Bindings.Select(Parse)];
        _KeyBinding = FirstBinding(gamepad: false);
        _PadBinding = FirstBinding(gamepad: true);
        _Schemes = [.. record.Bindings.Select((_, index) => record.Schemes?.ElementAtOrDefault(index) ?? "")];
    }

    public event Action<InputAction>? Started, Performed, Canceled;

    public string Name { get; }

    /// <summary>A locked action reads as released, as while a window has the keys.</summary>
    /// <remarks>A button that is held as the lock ends must be released first, so that the key that closed a window fires no gun.</remarks>
    public bool Locked { get; set; }

    /// <summary>A withheld action reads as released, as when a lesson allows only one control.</summary>
    /// <remarks>Unlike after a lock, a button that is held as this ends counts at once.</remarks>
    public bool Withheld { get; set; }
    public Vector2 Vector { get; private set; }
    public float Value => Vector.X;
    public bool IsDown => Vector.Length() >= Control.PressPoint;
    public bool WasPressed => IsDown && !_WasDown;

    /// <summary>What a button shows as its key: the first binding to the device in use, or "" if there is none.</summary>
    public string Label => (_Input.UsesGamepad ? _PadBinding : _KeyBinding) switch
    {
        [var control] => control.Label,
        var controls => string.Concat(controls.Select(control => control.Label)),
    };

    /// <summary>Sets the on-screen control's value from the next frame on, whichever keys the action is bound to.</summary>
    public void Write(Vector2 value) => _FromScreen = value;

    public override string ToString() => Name;

    internal void BeginFrame(bool enabled, ControlScheme? mask, bool isCovered)
    {
        bool isLocked = Locked || isCovered;
        bool isButton = _Type == ActionType.Button;
        var before = Vector;
        _WasDown = IsDown;
        var given = enabled ? Strongest(mask) : Vector2.Zero;
        _AwaitsRelease = isButton && (isLocked || _AwaitsRelease) && given.Length() >= Control.PressPoint;
        Vector = isLocked || Withheld || _AwaitsRelease ? Vector2.Zero : given;

        bool wasActive = isButton ? _WasDown : before != Vector2.Zero, isActive = isButton ? IsDown : Vector != Vector2.Zero;
        if (_Type == ActionType.PassThrough)
        {
            if (isActive || wasActive)
                Performed.RaiseEach(this);
            return;
        }

        if (isActive && !wasActive)
            Started.RaiseEach(this);
        if (isActive && (isButton ? !wasActive : Vector != before))
            Performed.RaiseEach(this);
        if (wasActive && !isActive)
            Canceled.RaiseEach(this);
    }

    Vector2 Strongest(ControlScheme? mask)
    {
        var strongest = _FromScreen;
        for (int i = 0; i < _Bindings.Length; i++)
        {
            if (mask is not null && _Schemes[i] != "" && _Schemes[i] != mask.Name)
                continue;

            var controls = _Bindings[i];
            var value = controls is [var up, var down, var left, var right]
                ? new Vector2(Read(right).X - Read(left).X, Read(up).X - Read(down).X).ClampLength(1)
                : Read(controls[0]);
            if (value.LengthSquared() > strongest.LengthSquared())
                strongest = value;
        }

        return strongest;
    }

    Control[] FirstBinding(bool gamepad) => Array.Find(_Bindings, controls => controls[0].IsOfGamepad == gamepad) ?? [];

    static Vector2 Read(Control control) => control.IsTaken ? Vector2.Zero : control.Value;

    Control[] Parse(string binding) => binding.Split(' ', StringSplitOptions.RemoveEmptyEntries) is { Length: 1 or 4 } paths
        ? [.. paths.Select(path => _Input[path])]
        : throw new PlainException($"'{binding}' is neither one control nor four.");
}
