namespace Quill.Settings;

/// <summary>A new value is saved at once and takes effect at the next start.</summary>
[UnusedByGame]
public class ReloadSetting<TValue>(TValue initial) : ReactiveSetting<TValue>
{
    readonly TValue _Value = initial;
    TValue _SavedValue = initial;

    public override TValue Value
    {
        get => _Value;
        set => _SavedValue = value;
    }

    public override object? SavedValue => _SavedValue;
}
