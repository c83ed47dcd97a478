using Vantor.Interface;

namespace Quill.UI.DebugTools;

/// <summary>A number of a debug panel that counts only while the switch beside it is on.</summary>
public sealed class DebugSlider : Widget
{
    readonly Toggle _Toggle;
    readonly Slider _Slider;
    readonly Text _ValueView;

    /// <summary>Creates a row with label, switch, slider and number. The switch is off at first.</summary>
    public DebugSlider(IElement parent, string label, float min, float max, bool wholeNumbers = false)
    {
        parent.Row(16).Named(label).Add(this);
        this.Label(label);
        _Toggle = this.Toggle();
        _Slider = this.Slider(min, min: min, max: max).Grow().With(slider => slider.WholeNumbers = wholeNumbers);
        _ValueView = this.Label("", TextStyle.Figure(18)).Aligned(TextAlign.Right).Sized(72, 0);
        _Slider.Changed += _ => UpdateField();
        _Toggle.Changed += isOn => _Slider.Interactable = isOn && Interactable;
        Refresh();
    }

    public bool Interactable
    {
        get => _Toggle.Interactable;
        set
        {
            _Toggle.Interactable = value;
            _Slider.Interactable = value && Toggle;
        }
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

    /// <summary>Turns the switch off.</summary>
    public void Refresh()
    {
        _Slider.Interactable = false;
        _Toggle.IsOn = false;
        UpdateField();
    }

    void UpdateField() => _ValueView.Literal = Value.ToString(_Slider.WholeNumbers ? "R" : "F2", App.Current.Interface.Numbers);
}
