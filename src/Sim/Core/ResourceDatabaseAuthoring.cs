using Zeph.Prefabs;

namespace Zeph.Core;

/// <summary>Fills a new world with the entity templates.</summary>
public static class ResourceDatabaseAuthoring
{
    /// <summary>Bakes every template and lists them on one entity. One that fails is logged and left out.</summary>
    public static Entity Bake(World world)
    {
        var templates = world.Prototypes.BakeAll(PrefabPaths.Root);
        var database = world.Create(new ResourceDatabase());
        var references = world.AddBuffer<ResourceDatabaseReference>(database);
        foreach (var (path, prototype) in templates)
            references.Add(new ResourceDatabaseReference { PathToResource = path, Resource = prototype });
        return database;
    }
}
