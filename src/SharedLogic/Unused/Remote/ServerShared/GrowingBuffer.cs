namespace TamberLib.Remote.ServerShared;

/// <summary>A reusable array, which only grows.</summary>
[UnusedByGame]
public sealed class GrowingBuffer<T>(int initialSize)
{
    public T[] Array { get; private set; } = new T[initialSize];

    /// <summary>
    /// Growing replaces the array, so references and segments taken earlier keep pointing to the
    /// old one.
    /// </summary>
    public void EnsureSize(int size, bool copy)
    {
        if (Array.Length >= size)
            return;

        var larger = new T[size];
        if (copy)
            Array.CopyTo(larger, 0);
        Array = larger;
    }

    /// <summary>
    /// The result may be longer than asked and may hold old contents.
    /// </summary>
    public T[] GetBuffer(int size)
    {
        EnsureSize(size, copy: false);
        return Array;
    }

    public ArraySegment<T> GetSegment(int offset, int size) => new(Array, offset, size);
}
