using System.Reflection;

namespace TamberLib.State.Modules;

/// <summary>Creates one module at the first request.</summary>
sealed class ModuleProvider(Type type, ISharedLogic logic) : IProviderWrapper
{
    object? _Instance;

    /// <summary>Why there is no usable module. It is stored here because the container only logs exceptions from providers.</summary>
    public Exception? Failure { get; private set; }

    public object? GetObject(Container container)
    {
        if (_Instance is null && Failure is null)
            Create(container);
        return Failure is null ? _Instance : null;
    }

    void Create(Container container)
    {
        try
        {
            const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions;

            // Stored before its dependencies are injected, so that two modules can depend on each other.
            _Instance = Activator.CreateInstance(type, flags, null, [logic], null)!;
            container.Inject(_Instance);
        }
        catch (Exception exception)
        {
            Failure = exception;
            Log.Error($"Can't create module instance of type {type}, exception: {exception}");
        }
    }
}
