/*
 * Wraps each kind of lookup or creation in a provider and hands that to RegisterProvider, so
 * registering usually stores only a recipe that runs when the container calls GetObject. Where a
 * method has a one-type and a two-type form, the first passes its class as both base and derived.
 * Singleton and config asset providers keep one instance, while scene searches and templates start
 * afresh at every GetObject call. The LazyOrNot methods do their work during registration unless
 * lazyInit is true, and what they make is not injected.
 */
namespace VantorDI;

/// <summary>Registrations whose objects live in the scenes or in the content.</summary>
public static class ContainerExtensions
{
    extension(Container container)
    {
        /// <summary>The object at a path, or its transform, or a component on it.</summary>
        [UnusedByGame]
        public Container RegisterSceneObject<T>(string path, string? name = null) where T : class =>
            container.RegisterProvider(new VantorScenePathProvider<T>(path), name);

        // For a class Foo the provider looks for "Singleton/Foo" and makes an empty asset if that
        // file is absent. The first request injects the asset, and later ones return the same
        // object.
        [UnusedByGame]
        public Container RegisterVantorConfigAsset<T>(string? name = null) where T : DataAsset, new() =>
            container.RegisterProvider(new VantorConfigAssetProvider<T>(), name);

        [UnusedByGame]
        public Container RegisterVantorConfigAssetLazyOrNot<T>(string? name = null, bool lazyInit = false, string? fullPath = null)
            where T : DataAsset, new() =>
            container.RegisterProvider(new VantorConfigAssetProviderLazyOrNot<T>(lazyInit, fullPath), name);

        /// <summary>A component on a new object, created and injected on first request.</summary>
        [UnusedByGame]
        public Container RegisterVantorSingleton<T>(string? name = null, bool persistent = false) where T : Component, new() =>
            container.RegisterVantorSingleton<T, T>(name, persistent);

        // Nothing exists until the first request, which is why RegisterScriptlet follows this call
        // with Require. If the component has been destroyed, the next request makes a new one.
        public Container RegisterVantorSingleton<TBase, TDerived>(string? name = null, bool persistent = false)
            where TDerived : Component, TBase, new() =>
            container.RegisterProvider<TBase, TDerived>(new VantorSingletonProvider<TDerived>(persistent), name);

        [UnusedByGame]
        public Container RegisterVantorSingletonLazyOrNot<T>(
            string? name = null, bool persistent = false, bool lazyInit = false, string? fullPath = null) where T : Component, new() =>
            container.RegisterVantorSingletonLazyOrNot<T, T>(name, persistent, lazyInit, fullPath);

        // A fullPath that yields no TDerived logs a warning and falls back to an empty component.
        [UnusedByGame]
        public Container RegisterVantorSingletonLazyOrNot<TBase, TDerived>(
            string? name = null, bool persistent = false, bool lazyInit = false, string? fullPath = null)
            where TDerived : Component, TBase, new() =>
            container.RegisterProvider<TBase, TDerived>(
                new VantorSingletonProviderLazyOrNot<TDerived>(persistent, lazyInit, fullPath), name);

        [UnusedByGame]
        public Container RegisterVantorTag<T>(string? tag = null, string? name = null) where T : Component =>
            container.RegisterVantorTag<T, T>(tag, name);

        // A null tag matches no object, so the provider throws a ContainerException when asked,
        // not here at registration.
        [UnusedByGame]
        public Container RegisterVantorTag<TBase, TDerived>(string? tag = null, string? name = null) where TDerived : Component, TBase =>
            container.RegisterProvider<TBase, TDerived>(new VantorSearchByTagProvider<TDerived>(tag), name);

        [UnusedByGame]
        public Container RegisterVantorType<T>(string? name = null) where T : Component => container.RegisterVantorType<T, T>(name);

        // Unlike the search by tag, this one gives null when nothing matches.
        [UnusedByGame]
        public Container RegisterVantorType<TBase, TDerived>(string? name = null) where TDerived : Component, TBase =>
            container.RegisterProvider<TBase, TDerived>(new VantorSearchByTypeProvider<TDerived>(), name);

        /// <summary>A new instance of a template at every request.</summary>
        [UnusedByGame]
        public Container RegisterVantorResource<T>(string resourcePath, string? name = null) where T : class =>
            container.RegisterVantorResource<T, T>(resourcePath, name);

        [UnusedByGame]
        public Container RegisterVantorResource<TBase, TDerived>(string resourcePath, string? name = null) where TDerived : class, TBase =>
            container.RegisterProvider<TBase, TDerived>(new VantorResourceProvider<TDerived>(resourcePath), name);
    }
}
