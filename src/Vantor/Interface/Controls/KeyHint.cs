namespace Vantor.Interface;

/// <summary>A key cap. It shows while keyboard and mouse are in use.</summary>
public sealed class KeyHint : Widget
{
    // Action maps come and go rarely, and nobody changes to the gamepad and back in a moment.
    const int FramesBetweenLooks = 15;

    IReadOnlyDictionary<string, string>? _Names;

    public required Text Caption { get; init; }

    /// <summary>The cap's plate, which takes no room while it is hidden.</summary>
    public required SceneObject Cap { get; init; }

    /// <summary>The name of an input action, whose key is shown; any other text stands on the cap as it is.</summary>
    public required string Key { get; set; }

    protected override void OnEnabled() => Refresh();

    protected override void OnLateFrame()
    {
        if (App.Clock.Frame % FramesBetweenLooks == 0 || _Names != Layer.KeyNames)
            Refresh();
    }

    void Refresh()
    {
        _Names = Layer.KeyNames;
        string label = App.Input.FindAction(Key)?.Label ?? Key;
        Caption.Literal = _Names.GetValueOrDefault(label, label);
        Cap.Active = !App.Input.UsesGamepad;
    }
}
