using Vantor.Entities;
using VantorDI;

namespace Zeph.Tests.Prefabs;

/// <summary>A world with all templates in it, and the loader that finds them.</summary>
public sealed class BakedWorld : IDisposable
{
    readonly App _App = new();

    public BakedWorld()
    {
        using var log = new StrictLog();
        ResourceDatabaseAuthoring.Bake(World);
        Assert.Empty(log.Errors);

        var container = new Container();
        container.RegisterInstance(World);
        container.Inject(Loader);
    }

    public World World { get; } = new();
    public EntityResourceLoader Loader { get; } = new();

    /// <summary>A template that must exist.</summary>
    public Entity this[string path] =>
        Loader.LoadEntityPrefab(path) is { IsNull: false } found ? found : throw new KeyNotFoundException(path);

    public void Dispose()
    {
        World.Dispose();
        _App.Dispose();
    }
}
