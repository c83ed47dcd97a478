using Vantor.Controls;

namespace Zeph.Devices;

/// <summary>The actions that work on any screen. Screens read these, never keys.</summary>
public sealed class InterfaceControls : IDisposable
{
    readonly ActionMap _Map = App.Current.Input.LoadMap("Config/InterfaceControls");

    public InterfaceControls() => _Map.Enabled = true;

    public InputAction Back => _Map[nameof(Back)];
    public InputAction Confirm => _Map[nameof(Confirm)];
    public InputAction Play => _Map[nameof(Play)];

    /// <summary>Presses the control with the focus ring on a gamepad. The ring handles this itself.</summary>
    public InputAction Press => _Map[nameof(Press)];
    public InputAction Previous => _Map[nameof(Previous)];
    public InputAction Next => _Map[nameof(Next)];

    /// <summary>Closes the battle's menu by the button that has opened it.</summary>
    public InputAction Menu => _Map[nameof(Menu)];
    public InputAction Chat => _Map[nameof(Chat)];

    /// <summary>Whether the player has used the action of the screen's main button.</summary>
    public bool WantsPlay => IsForScreen(Play);

    /// <summary>Like <see cref="WantsPlay"/>, for screens where Enter also works.</summary>
    public bool WantsToGoOn => IsForScreen(Play) || IsForScreen(Confirm);

    /// <summary>Anything that may press a button, with or without the ring.</summary>
    public bool PressesAnything => Play.WasPressed || Confirm.WasPressed || Press.WasPressed;

    /// <summary>-1 in the frame in which the player goes to the previous one, 1 for the next one, otherwise 0.</summary>
    public int Step => (Next.WasPressed ? 1 : 0) - (Previous.WasPressed ? 1 : 0);

    /// <summary>Does for a gamepad what dragging and the wheel do to the ship on display.</summary>
    public InputAction Look => _Map[nameof(Look)];
    public InputAction Closer => _Map[nameof(Closer)];
    public InputAction Farther => _Map[nameof(Farther)];

    public void Dispose() => _Map.Dispose();

    /// <summary>Space and Enter press the control with the focus ring, if there is one. A gamepad has another button for that.</summary>
    static bool IsForScreen(InputAction action) =>
        action.WasPressed && (App.Current.Input.UsesGamepad || !App.Current.Interface.Focus.IsShown);
}
