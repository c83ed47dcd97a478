using Quill.Caching;

namespace VantorDI;

/// <summary>Decides what a request gets and when it is created. It reports failure by throwing.</summary>
public interface IObjectProvider<out T> where T : class
{
    T? GetObject(Container container);
}

/// <summary>Hands out the object it was given.</summary>
public sealed class InstanceProvider<T>(T instance) : IObjectProvider<T> where T : class
{
    public T GetObject(Container container) => instance;
}

/// <summary>Hands out the object it was given, of whatever class.</summary>
public sealed class InstanceProviderNonGeneric(object instance) : IProviderWrapper
{
    public object GetObject(Container container) => instance;
}

/// <summary>Creates and builds up one object at the first request.</summary>
public sealed class SingletonProvider<T> : IObjectProvider<T> where T : class, new()
{
    T? _Instance;

    public T GetObject(Container container) => _Instance ?? Create(container);

    T Create(Container container)
    {
        // Stored before it is built up, which is what lets two services depend on each other.
        _Instance = Accessors.New<T>();
        container.BuildUp(_Instance);
        return _Instance;
    }
}

/// <summary>Creates and builds up a new object at every request.</summary>
public sealed class ActivatorObjectProvider<T> : IObjectProvider<T> where T : class, new()
{
    public T GetObject(Container container)
    {
        var instance = Accessors.New<T>();
        container.BuildUp(instance);
        return instance;
    }
}

/// <summary>Asks its function at every request.</summary>
public sealed class CustomProvider<T>(Func<T?> getter) : IObjectProvider<T> where T : class
{
    public T? GetObject(Container container) => getter();
}

/// <summary>Asks its function at every request, for an object of whatever class.</summary>
public sealed class CustomProviderNonGeneric(Func<object?> getter) : IProviderWrapper
{
    public object? GetObject(Container container) => getter();
}

/// <summary>Asks its function until that returns something, and keeps it.</summary>
public sealed class CustomProviderSingleton<T>(Func<T?> getter) : IObjectProvider<T> where T : class
{
    T? _Instance;

    public T? GetObject(Container container) => _Instance ??= getter();
}
