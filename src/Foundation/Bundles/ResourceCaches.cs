using System.Diagnostics.CodeAnalysis;
using Quill.Hosting;

namespace Quill.Bundles;

public interface IResourceCacheProvider
{
    bool Loaded { get; }

    /// <summary>Does nothing if the cache has already been loaded.</summary>
    void Load();

    void Unload();
}

/// <summary>All templates of one folder, each under a key derived from it. A look-up loads the folder if necessary.</summary>
public abstract class ResourceCacheProvider<TKey>(IResourceLoaderService loader, string path) : IResourceCacheProvider where TKey : notnull
{
    Dictionary<TKey, Template>? _Cache;

    public bool Loaded => _Cache is not null;

    Dictionary<TKey, Template> Cache => _Cache ??= Read();

    public void Load() => _Cache ??= Read();

    public void Unload() => _Cache = null;

    /// <exception cref="PlainException">The folder has no such template.</exception>
    public Template Get(TKey key) => Cache.GetValueOrDefault(key) ?? throw new PlainException($"There is no '{key}' in '{path}'.");

    public bool TryGet(TKey key, [NotNullWhen(true)] out Template? template) => Cache.TryGetValue(key, out template);

    [UnusedByGame]
    public IReadOnlyCollection<TKey> GetLoadedKeys() => Cache.Keys;

    protected abstract TKey RestoreKey(Template template);

    Dictionary<TKey, Template> Read()
    {
        Dictionary<TKey, Template> templates = [];
        foreach (var template in loader.LoadAllResources<Template>(path))
        {
            if (!templates.TryAdd(RestoreKey(template), template))
                throw new PlainException($"already exists {RestoreKey(template)}");
        }

        return templates;
    }
}

public sealed class NameResourceCache(IResourceLoaderService loader, string path) : ResourceCacheProvider<string>(loader, path)
{
    protected override string RestoreKey(Template template) => template.Name;
}

/// <summary>For templates that are named after the members of an enumeration.</summary>
public sealed class EnumCache<TEnum>(IResourceLoaderService loader, string path) : ResourceCacheProvider<TEnum>(loader, path)
    where TEnum : struct, Enum
{
    protected override TEnum RestoreKey(Template template) => Enum.Parse<TEnum>(template.Name);
}
