using System.Collections;

namespace TamberLib.Collections;

/// <summary>A list of fixed capacity that keeps the newest elements. Index 0 is the oldest.</summary>
public class RingBuffer<T> : IList<T>, IReadOnlyList<T>
{
    readonly T[] _Buffer;
    int _Oldest;
    long _Version;

    public RingBuffer(int capacity) =>
        _Buffer = capacity > 0 ? new T[capacity] : throw new ArgumentException("Must be greater than zero", nameof(capacity));

    public int Capacity => _Buffer.Length;
    public int Count { get; private set; }
    public bool IsFull => Count == Capacity;
    public bool IsReadOnly => false;

    /// <summary>Assigning inserts an element instead of replacing one.</summary>
    public T this[int index]
    {
        get => Slot(Checked(index, Count));
        set => Insert(index, value);
    }

    /// <summary>A full buffer drops its oldest element.</summary>
    public void Add(T item)
    {
        Slot(Count) = item;
        if (IsFull)
            _Oldest = (_Oldest + 1) % Capacity;
        else
            Count++;
        _Version++;
    }

    /// <summary>A full buffer drops its newest element, unless the item goes to the end.</summary>
    public void Insert(int index, T item)
    {
        if (Checked(index, Count + 1) == Count)
        {
            Add(item);
            return;
        }

        Count = Math.Min(Count + 1, Capacity);
        for (var i = Count - 1; i > index; i--)
            Slot(i) = Slot(i - 1);
        Slot(index) = item;
        _Version++;
    }

    public void RemoveAt(int index)
    {
        for (var i = Checked(index, Count); i < Count - 1; i++)
            Slot(i) = Slot(i + 1);
        Slot(--Count) = default!;
        _Version++;
    }

    public bool Remove(T item)
    {
        var index = IndexOf(item);
        if (index >= 0)
            RemoveAt(index);
        return index >= 0;
    }

    public void Clear()
    {
        Array.Clear(_Buffer);
        _Oldest = Count = 0;
        _Version++;
    }

    public int IndexOf(T item) => this.FirstIndex(element => EqualityComparer<T>.Default.Equals(element, item));

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex)
    {
        for (var i = 0; i < Count; i++)
            array[arrayIndex + i] = Slot(i);
    }

    public IEnumerator<T> GetEnumerator()
    {
        var version = _Version;
        for (var i = 0; i < Count; i++)
            yield return version == _Version ? Slot(i) : throw new InvalidOperationException("Collection changed");
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    ref T Slot(int index) => ref _Buffer[(_Oldest + index) % Capacity];

    static int Checked(int index, int end) => index >= 0 && index < end ? index : throw new IndexOutOfRangeException();
}
