namespace Zeph.Collections;

/// <summary>A ring of past entries with a cursor that steps back through them. Once the ring is full, stepping back wraps around.</summary>
[UnusedByGame]
public class History<T>(int historyCapacity)
{
    readonly T?[] _Container = new T[historyCapacity];
    int _CurrentPointer = -1;

    /// <summary>Stores the entry just after the cursor and moves the cursor onto it.</summary>
    public void Add(T element)
    {
        _CurrentPointer = (_CurrentPointer + 1) % _Container.Length;
        _Container[_CurrentPointer] = element;
    }

    /// <summary>Steps back and returns the entry there. At an empty slot it returns the default and does not move.</summary>
    public T? GetPreviousElement()
    {
        if (_CurrentPointer < 0)
            return default;

        var previous = (_CurrentPointer + _Container.Length - 1) % _Container.Length;
        if (_Container[previous] is not null)
            _CurrentPointer = previous;
        return _Container[previous];
    }
}
