namespace Zeph.Core;

/// <summary>Finds the entity templates of the context's world by their paths; see <see cref="PrefabPaths"/>.</summary>
public sealed class EntityResourceLoader
{
    [Dependency] readonly World _World = null!;

    readonly Dictionary<string, Entity> _ResourceMap = [];
    bool _IsDeferred;

    /// <summary>The template, or a deep copy that may be changed freely. A miss is logged and gives the null entity.</summary>
    public Entity LoadEntityPrefab(string pathToResource, bool getCopy = false)
    {
        if (_ResourceMap.Count == 0 && !ReadDatabase())
        {
            Log.Error("dont have resource database. load:" + pathToResource);
            return Entity.Null;
        }

        if (_ResourceMap.TryGetValue(pathToResource, out var template) || TryBake(pathToResource, out template))
            return getCopy ? _World.CopyPrototype(template) : template;
        Log.Error("dont have resource: " + pathToResource);
        return Entity.Null;
    }

    bool ReadDatabase()
    {
        var database = _World.First<ResourceDatabase>();
        if (database == Entity.Null)
            return false;

        _IsDeferred = !_World.TryGetBuffer<ResourceDatabaseReference>(database, out var references);
        if (_IsDeferred)
            return true;
        foreach (var reference in references!)
            _ResourceMap[reference.PathToResource] = reference.Resource;
        return true;
    }

    bool TryBake(string path, out Entity prototype)
    {
        prototype = Entity.Null;
        if (_IsDeferred && Templates.Find(path) is { } template)
        {
            prototype = _World.Prototypes.Get(template);
            _ResourceMap[path] = prototype;
        }

        return !prototype.IsNull;
    }
}
