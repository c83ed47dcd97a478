namespace VantorDI;

/// <summary>The content of a registration: provides an object, given the container that holds the registration.</summary>
public interface IProviderWrapper
{
    object? GetObject(Container container);
}

/// <summary>Adapts a typed provider to a registration.</summary>
public sealed class ProviderWrapper<T>(IObjectProvider<T> provider) : IProviderWrapper where T : class
{
    public object? GetObject(Container container) => provider.GetObject(container);
}
