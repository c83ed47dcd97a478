using Vantor.Controls;
using Zeph.UI;

namespace Zeph.Hud.Desk;

/// <summary>
/// Responds to an input action, but only while its element is on the screen and usable. So a key can do exactly what a click can, and
/// whatever hides or locks a button also silences its key.
/// </summary>
public sealed class Shortcut : Widget
{
    UIPanel? _Panel;

    public required string ActionName { get; init; }
    public required Action Pressed { get; init; }

    /// <summary>Null on a screen that is only shown, without a game behind it.</summary>
    InputAction? Action => field ??= App.Input.FindAction(ActionName);

    protected override void OnFirstFrame() => _Panel = Object.Find<UIPanel>(Scope.Ancestors);

    protected override void OnFrame()
    {
        if (Action is { WasPressed: true } && _Panel is not { IsShown: false } && RectTransform.GroupsAllowInteraction)
            Pressed();
    }
}

/// <summary>Ties controls to input actions.</summary>
public static class Shortcuts
{
    public static T OnAction<T>(this T element, string action, Action pressed) where T : IElement
    {
        element.Add(new Shortcut { ActionName = action, Pressed = pressed });
        return element;
    }

    public static Button ClickedBy(this Button button, string action) => button.OnAction(action, button.Click);
}
