namespace VantorDI;

/// <summary>Something that adds its registrations to a container.</summary>
public interface IFeature
{
    void Visit(Container container);
}

/// <summary>Registers one object under <typeparamref name="T"/>.</summary>
public class Feature<T>(T feature) : IFeature where T : class
{
    public void Visit(Container container) => container.RegisterInstance(feature);
}

/// <summary>Registers its features in the order in which they were added, including those added meanwhile.</summary>
public class FeaturesCollection : IFeature
{
    readonly List<IFeature> _Features = [];

    public void AddFeature(IFeature feature) => _Features.Add(feature);

    public void Visit(Container container)
    {
        for (var i = 0; i < _Features.Count; i++)
            _Features[i].Visit(container);
    }
}
