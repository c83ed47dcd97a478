using Vantor.Interface;

namespace Quill.UI.DebugTools;

/// <summary>A number of a debug panel that counts only while the switch beside it is on.</summary>
public sealed class DebugSlider : Widget
{
    Toggle _Toggle = null!;
    Slider _Slider = null!;
    Text _ValueView = null!;

    public bool Interactable
    {
        get => _Toggle.Interactable;
        set => (_Toggle.Interactable, _Slider.Interactable) = (value, value && Toggle);
    }

    public bool Toggle
    {
        get => _Toggle.IsOn;
        set => _Toggle.IsOn = value;
    }

    public float Value
    {
        get => _Slider.Value;
        set => _Slider.Value = value;
    }

    /// <summary>Creates a row with label, switch, slider and number. The switch is off at first.</summary>
    public static DebugSlider Build(IElement parent, string label, float min, float max, bool wholeNumbers = false)
    {
        var row = parent.Row(16).Named(label);
        row.Label(label);
        var self = new DebugSlider
        {
            _Toggle = row.Toggle(),
            _Slider = row.Slider(min, min: min, max: max).Grow().With(slider => slider.WholeNumbers = wholeNumbers),
            _ValueView = row.Label("", TextStyle.Figure(18)).Aligned(TextAlign.Right).Sized(72, 0),
        };
        self._Slider.Changed += _ => self.UpdateField();
        self._Toggle.Changed += isOn => self._Slider.Interactable = isOn && self.Interactable;
        self.Refresh();
        return row.Add(self);
    }

    /// <summary>Turns the switch off.</summary>
    public void Refresh()
    {
        _Toggle.IsOn = _Slider.Interactable = false;
        UpdateField();
    }

    void UpdateField() => _ValueView.Literal = Value.ToString(_Slider.WholeNumbers ? "R" : "F2", App.Current.Interface.Numbers);
}
