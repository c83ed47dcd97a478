namespace VantorDI;

// Every registration replaces an earlier one with the same key, and returns the container so that calls can be chained.
public partial class Container
{
    /// <summary>Creates and injects a new object for every request.</summary>
    [UnusedByGame]
    public Container RegisterType<T>(string? name = null) where T : class, new() => RegisterType<T, T>(name);

    [UnusedByGame]
    public Container RegisterType<TBase, TDerived>(string? name = null) where TDerived : class, TBase, new() =>
        RegisterProvider<TBase, TDerived>(new ActivatorObjectProvider<TDerived>(), name);

    /// <summary>One object, created and injected on first request.</summary>
    public Container RegisterSingleton<T>(string? name = null) where T : class, new() => RegisterSingleton<T, T>(name);

    public Container RegisterSingleton<TBase, TDerived>(string? name = null) where TDerived : class, TBase, new() =>
        RegisterProvider<TBase, TDerived>(new SingletonProvider<TDerived>(), name);

    /// <summary>An existing object, returned as it is.</summary>
    public Container RegisterInstance<T>(T obj, string? name = null) where T : class => RegisterInstance<T, T>(obj, name);

    public virtual Container RegisterInstance<TBase, TDerived>(TDerived obj, string? name = null) where TDerived : class, TBase =>
        RegisterProvider<TBase, TDerived>(new InstanceProvider<TDerived>(obj), name);

    public Container RegisterInstance(object obj, Type type, string? name = null) =>
        RegisterTypeProvider(type, new InstanceProviderNonGeneric(obj), name);

    /// <summary>Calls the function for every request.</summary>
    public Container RegisterCustom<T>(Func<T?> provider, string? name = null) where T : class => RegisterCustom<T, T>(provider, name);

    public Container RegisterCustom<TBase, TDerived>(Func<TDerived?> provider, string? name = null) where TDerived : class, TBase =>
        RegisterProvider<TBase, TDerived>(new CustomProvider<TDerived>(provider), name);

    [UnusedByGame]
    public Container RegisterCustom(Type type, Func<object?> provider) =>
        RegisterTypeProvider(type, new CustomProviderNonGeneric(provider));

    /// <summary>Keeps the first result of the function that is not null.</summary>
    [UnusedByGame]
    public Container RegisterCustomSingleton<T>(Func<T?> provider, string? name = null) where T : class =>
        RegisterProvider(new CustomProviderSingleton<T>(provider), name);

    [UnusedByGame]
    public Container RegisterProvider<T>(IObjectProvider<T> provider, string? name = null) where T : class =>
        RegisterProvider<T, T>(provider, name);

    public Container RegisterProvider<TBase, TDerived>(IObjectProvider<TDerived> provider, string? name = null)
        where TDerived : class, TBase =>
        RegisterTypeProvider(typeof(TBase), new ProviderWrapper<TDerived>(provider), name);

    public Container RegisterTypeProvider(Type type, IProviderWrapper providerWrapper, string? name = null) =>
        Register(new ContainerKey(type, name), providerWrapper);

    /// <summary>Registers under the class and each of its base classes, but under none of its interfaces.</summary>
    public Container RegisterTypeProviderWithInheritance(Type type, IProviderWrapper providerWrapper, string? name = null)
    {
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
            RegisterTypeProvider(level, providerWrapper, name);
        return this;
    }
}
