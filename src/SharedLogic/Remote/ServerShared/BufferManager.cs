namespace TamberLib.Remote.ServerShared;

/// <summary>A thread-safe pool of zeroed arrays, whose lengths are one less than a power of two.</summary>
/// <param name="maxSize">The largest size that may be requested. Arrays that turn out longer are not taken back.</param>
public sealed class BufferManager<T>(int maxSize = int.MaxValue)
{
    readonly Dictionary<int, Queue<T[]>> _Buffers = [];
    readonly Lock _Lock = new();

    /// <summary>An array of at least that size.</summary>
    public T[] AllocBuffer(int size)
    {
        if (size > maxSize)
            throw new InvalidOperationException($"Allocation size {size} exceeds the limit of {maxSize}");

        var length = (int)(uint.MaxValue >> BitOperations.LeadingZeroCount((uint)Math.Max(size, 1)));
        lock (_Lock)
            return _Buffers.TryGetValue(length, out var free) && free.TryDequeue(out var buffer) ? buffer : new T[length];
    }

    /// <summary>The owner returns an array once, and must not use it afterwards.</summary>
    public void FreeBuffer(T[] data)
    {
        if (data.Length > maxSize)
            return;

        Array.Clear(data);
        lock (_Lock)
        {
            if (!_Buffers.TryGetValue(data.Length, out var free))
            {
                free = new Queue<T[]>();
                _Buffers.Add(data.Length, free);
            }

            free.Enqueue(data);
        }
    }

    /// <summary>Swaps an array for a new one; nothing is copied.</summary>
    [UnusedByGame]
    public void AllocExchange(ref T[]? buffer, int size)
    {
        var old = buffer;
        buffer = AllocBuffer(size);
        if (old is not null)
            FreeBuffer(old);
    }

    [UnusedByGame]
    public T[] Resize(T[] old, int newSize)
    {
        if (newSize < old.Length)
            return old;

        var larger = AllocBuffer(newSize);
        old.CopyTo(larger, 0);
        FreeBuffer(old);
        return larger;
    }

    public ObjectScopeGuard<T[]> AllocBufferGuard(int size) => new(AllocBuffer(size), FreeBuffer);

    [UnusedByGame]
    public void Clear()
    {
        lock (_Lock)
            _Buffers.Clear();
    }

    public override string ToString()
    {
        lock (_Lock)
        {
            long reserved = _Buffers.Sum(free => (long)free.Key * free.Value.Count);
            return $"BufferManager reserved({reserved}):\n{string.Join('\n', _Buffers.Select(free => $"{free.Key}: {free.Value.Count}"))}";
        }
    }
}
