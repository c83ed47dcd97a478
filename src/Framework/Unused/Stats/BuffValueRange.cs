namespace Quill.Stats;

/// <summary>A buff of two numbers.</summary>
[UnusedByGame]
public abstract class BuffValueRange<T>(T startValue, T endValue) : BuffValue
{
    public T StartValue { get; } = startValue;
    public T EndValue { get; } = endValue;
}
