using Vantor.Controls;

namespace Zeph.Hud.Desk;

/// <summary>Holds an input action down while it is pressed, and looks pressed while any key holds that action.</summary>
public sealed class ReactiveOnSceenButton : Selectable
{
    public ReactiveOnSceenButton() => Navigable = false;

    public required string ActionName { get; init; }
    public override bool IsPressed => base.IsPressed || Action is { IsDown: true };

    /// <summary>Null on a screen that is only shown, without a game behind it.</summary>
    InputAction? Action => field ??= App.Input.FindAction(ActionName);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (IsInteractable)
            Action?.Write(Vector2.UnitX);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        Action?.Write(Vector2.Zero);
    }

    protected override void OnDisabled()
    {
        if (base.IsPressed)
            Action?.Write(Vector2.Zero);
        base.OnDisabled();
    }
}
