namespace Quill.Settings;

/// <summary>Declares a public field of a settings state a setting, of a kind such as <c>ImmediateSetting&lt;bool&gt;</c>.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SettingAttribute(string name, Type changeStrategyType) : Attribute
{
    public string Name => name;
    public Type ChangeStrategyType => changeStrategyType;
}

/// <summary>A setting as its readers see it.</summary>
public interface IReadonlyReactiveSetting<TValue>
{
    /// <summary>Raised when a new value takes effect.</summary>
    event Action<TValue> Changed;

    TValue Value { get; }
}

/// <summary>A setting as the saved state sees it.</summary>
public interface ISavedSetting
{
    object? SavedValue { get; }
}

/// <summary>A setting without its type, for tools such as a debug panel.</summary>
public interface ISetting
{
    object? ObjValue { get; set; }
}

/// <summary>A setting whose change is announced only on request.</summary>
public interface IAppliedSetting
{
    void ApplySetting();
}

/// <summary>One of the player's settings. Its kind decides when a new value becomes visible and when it is announced.</summary>
public abstract class ReactiveSetting<TValue> : IReadonlyReactiveSetting<TValue>, ISavedSetting, ISetting
{
    public event Action<TValue>? Changed;

    public abstract TValue Value { get; set; }

    public virtual object? SavedValue => Value;

    public object? ObjValue
    {
        get => Value;
        set => Value = (TValue)value!;
    }

    protected void OnSettingChanged() => Changed?.Invoke(Value);
}

/// <summary>Takes effect and is announced at once.</summary>
public class ImmediateSetting<TValue>(TValue initial) : ReactiveSetting<TValue>
{
    TValue _Value = initial;

    public override TValue Value
    {
        get => _Value;
        set
        {
            if (EqualityComparer<TValue>.Default.Equals(_Value, value))
                return;
            _Value = value;
            OnSettingChanged();
        }
    }
}

/// <summary>A new value is visible and saved at once, but announced only when applied: for settings whose change is expensive.</summary>
public class AppliedSetting<TValue>(TValue initial) : ReactiveSetting<TValue>, IAppliedSetting
{
    TValue _OldValue = initial;

    public override TValue Value { get; set; } = initial;

    public void ApplySetting()
    {
        if (EqualityComparer<TValue>.Default.Equals(_OldValue, Value))
            return;
        _OldValue = Value;
        OnSettingChanged();
    }
}
