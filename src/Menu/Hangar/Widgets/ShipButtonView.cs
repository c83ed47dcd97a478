using Vantor.Interface;

namespace Zeph.Hangar.Widgets;

/// <summary>A plain button for one ship of a list, which keeps a colour of its own while it is the active one.</summary>
public sealed class ShipButtonView : Widget, IDisposable
{
    Button _Button = null!;
    Shape _Mark = null!;

    public static ShipButtonView Build(IElement parent)
    {
        var button = parent.Button("", icon: "ship");
        var mark = button.Plate(Palette.Signal.WithAlpha(0.12f), Metrics.ButtonCorner).Bordered(Palette.Signal).Stretch().Shown(false);
        return button.Add(new ShipButtonView { _Button = button, _Mark = mark });
    }

    public void SetText(string text) => _Button.Caption!.Value = text;

    public void SetActive(bool active) => _Mark.Shown(active);

    /// <summary>Adds to the actions that it has.</summary>
    public void SetClickAction(Action? action) => _Button.Clicked += action;

    public void Dispose() => _Button.RemoveAllListeners();
}
