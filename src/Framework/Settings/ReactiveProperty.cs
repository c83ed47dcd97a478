namespace Quill.Settings;

/// <summary>A value that can be observed. Subscribing does not report the current value.</summary>
public interface IReadonlyReactiveProperty<out T>
{
    event Action<T> OnChange;

    T Value { get; }
}

/// <summary>A value that notifies its observers when an assignment changes it.</summary>
public class ReactiveProperty<T>(T value, Action<T>? onChange = null) : IReadonlyReactiveProperty<T>
{
    T _Value = value;

    public ReactiveProperty() : this(default!, null) { }

    public ReactiveProperty(Action<T> onChange) : this(default!, onChange) { }

    public event Action<T>? OnChange = onChange;

    /// <summary>Makes the next assignment raise <see cref="OnChange"/> even if the value stays the same.</summary>
    public bool Force { private get; set; }

    public T Value
    {
        get => _Value;
        set
        {
            if (!Force && EqualityComparer<T>.Default.Equals(_Value, value))
                return;

            Force = false;
            _Value = value;
            OnChange?.Invoke(value);
        }
    }
}
