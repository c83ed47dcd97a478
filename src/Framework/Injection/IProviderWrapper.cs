namespace VantorDI;

/// <summary>What a registration stores: something that hands out an object, given the container that holds it.</summary>
public interface IProviderWrapper
{
    object? GetObject(Container container);
}

/// <summary>Lets a typed provider stand in a registration.</summary>
public sealed class ProviderWrapper<T>(IObjectProvider<T> provider) : IProviderWrapper where T : class
{
    public object? GetObject(Container container) => provider.GetObject(container);
}
