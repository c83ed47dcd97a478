/*
 * Gives a single service the same life cycle in one call: register, inject and load, or the
 * reverse. Load and Unload run only for services that implement the matching interface.
 */
using Quill.Services;
using Quill.Signals;

namespace Zeph.Hosting;

/// <summary>Loads and unloads services outside a task list.</summary>
public static class ServiceInitializationExtensions
{
    public static TService RegisterAndLoadService<TService>(this Container container, TService service) where TService : class
    {
        // Injection comes before Load, so Load can use the dependencies. The key is the static
        // type TService, and unloading must name the same type.
        container.RegisterInstance(service).Inject(service);
        (service as ILoadableService)?.Load();
        return service;
    }

    [UnusedByGame]
    public static TService RegisterAndLoadNewService<TService>(this Container container) where TService : class, new() =>
        container.RegisterAndLoadService(new TService());

    [UnusedByGame]
    public static TService RegisterAndLoadNewService<TKey, TService>(this Container container)
        where TKey : class
        where TService : TKey, new() => (TService)container.RegisterAndLoadService<TKey>(new TService());

    /// <summary>Removes a service from the container, unloads it and ends its subscriptions to signals.</summary>
    [UnusedByGame]
    public static void UnregisterAndUnloadService<TService>(this Container container) where TService : class
    {
        // Resolved first, because the instance can't be looked up by this key after Unregister.
        var service = container.Resolve<TService>();
        container.Unregister(typeof(TService));
        (service as IUnloadableService)?.Unload();
        if (service is not null)
            container.Resolve<SignalBus>()?.UnSubscribeFromAll(service);
    }
}
