namespace TamberLib.Remote.ServerShared;

/// <summary>Returns something to its owner when disposed.</summary>
public interface IObjectScopeGuard : IDisposable;

/// <inheritdoc/>
public sealed class ObjectScopeGuard<T>(T obj, Action<T>? removeObject) : IObjectScopeGuard
{
    T _Obj = obj;
    bool _Disposed;

    public ObjectScopeGuard(Func<T> createObject, Action<T>? removeObject) : this(createObject(), removeObject) { }

    public T Obj => _Disposed ? throw new ObjectDisposedException(GetType().Name) : _Obj;

    public void Dispose()
    {
        if (_Disposed)
            return;
        removeObject?.Invoke(_Obj);
        _Obj = default!;
        _Disposed = true;
    }
}

/// <summary>A queue that drops its oldest item to make room for a new one.</summary>
public sealed class LimitedQueue<T>(int maxCapacity) : Queue<T>
{
    readonly int _MaxCapacity = maxCapacity >= 1 ? maxCapacity : throw new ArgumentException("Capacity < 1. Use regular Queue.");

    public new void Enqueue(T item)
    {
        if (Count == _MaxCapacity)
            Dequeue();
        base.Enqueue(item);
    }
}

/// <summary>The settings of one running game or server, by name.</summary>
public sealed class InstanceConfig
{
    public Dictionary<string, string> Configs { get; } = [];
}
