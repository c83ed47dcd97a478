namespace Zeph.Core;

/// <summary>Fills a new world with the entity templates.</summary>
public static class ResourceDatabaseAuthoring
{
    /// <summary>Bakes every template and lists them on one entity. One that fails is logged and left out.</summary>
    public static Entity Bake(World world)
    {
        var database = CreateDeferred(world);
        Fill(world, database);
        return database;
    }

    /// <summary>A database without its list: <see cref="EntityResourceLoader"/> bakes each template when it is needed.</summary>
    public static Entity CreateDeferred(World world) => world.Create(new ResourceDatabase());

    static void Fill(World world, Entity database)
    {
        var templates = world.Prototypes.BakeAll(PrefabPaths.Root);
        var references = world.AddBuffer<ResourceDatabaseReference>(database);
        foreach (var (path, prototype) in templates)
            references.Add(new ResourceDatabaseReference { PathToResource = path, Resource = prototype });
    }
}
