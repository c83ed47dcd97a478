using Vantor.Controls;

namespace Vantor.Interface;

/// <summary>A key cap, or the gamepad's button while that is in use. It hides while no key of that device leads to the action.</summary>
public sealed class KeyHint : Widget
{
    /// <summary>
    /// There is no need to look more often: action maps rarely come and go, and players do not switch to the gamepad and back in an
    /// instant.
    /// </summary>
    const int FramesBetweenLooks = 15;

    IReadOnlyDictionary<string, string>? _Names;

    public required Text Caption { get; init; }

    /// <summary>The cap's plate, which takes no room while it is hidden.</summary>
    public required SceneObject Cap { get; init; }

    /// <summary>The name of an input action, whose key is shown; any other text is a key's own label, as "Esc".</summary>
    public required string Key { get; set; }

    /// <summary>The action whose button a gamepad shows, where the key is named by its label.</summary>
    public string? OnGamepad { get; init; }

    /// <summary>The text on the cap, or "".</summary>
    public string Label
    {
        get
        {
            bool usesGamepad = App.Input.UsesGamepad;
            if (App.Input.FindAction(usesGamepad ? OnGamepad ?? Key : Key) is { } action)
                return action.Label;
            if (!usesGamepad)
                return Key;

            // On every screen the gamepad's second button does what Escape does.
            return Key == App.Input[Controls.Key.Escape].Label ? App.Input[PadButton.ButtonEast].Label : "";
        }
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnLateFrame()
    {
        if (App.Clock.Frame % FramesBetweenLooks == 0 || _Names != Layer.KeyNames)
            Refresh();
    }

    void Refresh()
    {
        _Names = Layer.KeyNames;
        string label = Label;
        Caption.Literal = _Names.GetValueOrDefault(label, label);
        Cap.Active = label.Length > 0 && !PressesAnother(label);
    }

    /// <summary>While the focus ring is on another button than the cap's, Space and Enter press that one.</summary>
    bool PressesAnother(string label) =>
        Layer.Focus is { Navigates: true, IsShown: true, Selected: { } selected }
        && Object.Find<Selectable>(Scope.Ancestors) is { } own && own != selected
        && !App.Input.UsesGamepad && (label == App.Input[Controls.Key.Space].Label || label == App.Input[Controls.Key.Enter].Label);
}
