using Quill.Localization;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Settings.Views;

/// <summary>A control for one value.</summary>
public interface ISettingsView<T>
{
    /// <summary>The player has picked a value.</summary>
    event Action<T>? OnChoose;

    /// <summary>Shows a value, without raising <see cref="OnChoose"/>.</summary>
    void SetValue(T value);
}

/// <summary>A choice between a few values. Any other value is not shown.</summary>
public abstract class RadioGroupView<T> : Widget, ISettingsView<T>
{
    List<T> _Values = [];

    public event Action<T>? OnChoose;

    public void SetAvailableVariants(IEnumerable<T> values) => _Values = [.. values];

    public void SetValue(T value)
    {
        if (_Values.IndexOf(value) is >= 0 and var position)
            Show(position);
    }

    protected abstract void Show(int position);

    protected void Choose(int position) => OnChoose.RaiseEach(_Values[position]);
}

/// <summary>The choices are side by side.</summary>
public abstract class SegmentsView<T> : RadioGroupView<T>
{
    public ToggleGroup Segments => field ??= Object.Require<ToggleGroup>();

    protected override void Show(int position) => Segments.ChooseWithoutEvent(position);

    protected override void OnCreated() => Segments.Changed += Choose;
}

public sealed class IntRadioGroupView : SegmentsView<int>;

/// <summary>For a switch whose two sides both have a name.</summary>
public sealed class BoolRadioGroupView : SegmentsView<bool>;

/// <summary>The choices are in a drop-down list, since there can be many.</summary>
public sealed class StringRadioGroupView : RadioGroupView<string>
{
    public Dropdown Dropdown => field ??= Object.Require<Dropdown>();

    public void SetTitles(IReadOnlyList<string> titles) => Dropdown.Options = titles;

    protected override void Show(int position) => Dropdown.SetWithoutEvent(position);

    protected override void OnCreated() => Dropdown.Changed += Choose;
}

/// <summary>A switch with its state as a word next to it.</summary>
public sealed class SwitcherView : Widget, ISettingsView<bool>
{
    public SwitcherView(IElement parent)
    {
        parent.Row(14).Add(this);
        Text = this.Label("", color: Palette.TextMid);
        Toggle = this.Toggle();
        Toggle.Changed += OnToggled;
    }

    public event Action<bool>? OnChoose;

    public Text Text { get; }
    public Toggle Toggle { get; }

    public void SetValue(bool value)
    {
        Toggle.SetWithoutEvent(value);
        Text.Says(value ? "Settings/On" : "Settings/Off");
    }

    void OnToggled(bool value)
    {
        SetValue(value);
        OnChoose.RaiseEach(value);
    }
}

/// <summary>A share, written in percent.</summary>
public sealed class SliderView : Widget, ISettingsView<float>
{
    /// <summary>The value changes in steps of a tenth, so that dragging does not write the settings' file in every frame.</summary>
    const int Decimals = 1;

    float _Value;

    public SliderView(IElement parent, float min, float max)
    {
        Slider = parent.Slider(min, min: min, max: max, format: Percent);
        Slider.Changed += OnMoved;
        Slider.Add(this);
    }

    public event Action<float>? OnChoose;

    public Slider Slider { get; }

    public void SetValue(float value)
    {
        _Value = value;
        Slider.SetWithoutEvent(value);
    }

    protected override void OnEnabled()
    {
        LocalizationService.Current.OnChangeLocale += WriteAgain;
        WriteAgain();
    }

    protected override void OnDisabled() => LocalizationService.Current.OnChangeLocale -= WriteAgain;

    static string Percent(float share) => LocalizationService.Current.Format("Menu/ItemInfo/Percent", MathF.Round(share * 100));

    void WriteAgain() => Slider.SetWithoutEvent(Slider.Value);

    void OnMoved(float value)
    {
        float before = _Value;
        SetValue(MathF.Round(value, Decimals));
        if (_Value != before)
            OnChoose.RaiseEach(_Value);
    }
}
