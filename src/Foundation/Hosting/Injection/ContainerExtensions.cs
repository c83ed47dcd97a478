namespace VantorDI;

/// <summary>Registrations whose objects live in the scenes or in the content.</summary>
public static partial class ContainerExtensions
{
    extension(Container container)
    {
        /// <summary>A component on a new object, created and injected on first request.</summary>
        public Container RegisterVantorSingleton<TBase, TDerived>(string? name = null, bool persistent = false)
            where TDerived : Component, TBase, new() =>
            container.RegisterProvider<TBase, TDerived>(new VantorSingletonProvider<TDerived>(persistent), name);
    }
}
