using Quill.Caching;

namespace VantorDI;

/// <summary>Decides which object a request gets and when it is created. Throws if it fails.</summary>
public interface IObjectProvider<out T> where T : class
{
    T? GetObject(Container container);
}

/// <summary>Returns the object it was given.</summary>
public sealed class InstanceProvider<T>(T instance) : IObjectProvider<T> where T : class
{
    public T GetObject(Container container) => instance;
}

/// <summary>Returns the object it was given, of any class.</summary>
public sealed class InstanceProviderNonGeneric(object instance) : IProviderWrapper
{
    public object GetObject(Container container) => instance;
}

/// <summary>Creates and injects one object on first request.</summary>
public sealed class SingletonProvider<T> : IObjectProvider<T> where T : class, new()
{
    T? _Instance;

    public T GetObject(Container container) => _Instance ?? Create(container);

    T Create(Container container)
    {
        // Stored before its dependencies are injected, so that two services can depend on each other.
        _Instance = Accessors.New<T>();
        container.BuildUp(_Instance);
        return _Instance;
    }
}

/// <summary>Creates and injects a new object for every request.</summary>
public sealed class ActivatorObjectProvider<T> : IObjectProvider<T> where T : class, new()
{
    public T GetObject(Container container)
    {
        var instance = Accessors.New<T>();
        container.BuildUp(instance);
        return instance;
    }
}

/// <summary>Calls its function for every request.</summary>
public sealed class CustomProvider<T>(Func<T?> getter) : IObjectProvider<T> where T : class
{
    public T? GetObject(Container container) => getter();
}

/// <summary>Calls its function for every request, for an object of any class.</summary>
public sealed class CustomProviderNonGeneric(Func<object?> getter) : IProviderWrapper
{
    public object? GetObject(Container container) => getter();
}

/// <summary>Calls its function until it returns an object, and keeps that.</summary>
public sealed class CustomProviderSingleton<T>(Func<T?> getter) : IObjectProvider<T> where T : class
{
    T? _Instance;

    public T? GetObject(Container container) => _Instance ??= getter();
}
