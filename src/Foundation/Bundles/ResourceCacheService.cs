using System.Reflection;
using Quill.Hosting;

namespace Quill.Bundles;

/// <summary>Marks a field that <see cref="ResourceCacheService"/> fills with a cache of a folder.</summary>
/// <param name="loadOnInit">If false, the folder is read at the first look-up.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ResourceCacheLoadAttribute(string path, bool loadOnInit = true) : Attribute
{
    public string Path => path;
    public bool LoadOnInit => loadOnInit;
}

/// <summary>Creates the caches that a service declares.</summary>
public sealed class ResourceCacheService
{
    [Dependency] readonly IResourceLoaderService _ResourceLoaderService = null!;

    public void InitResourceCaches<T>(T target) where T : class
    {
        foreach (var field in typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (field.GetCustomAttribute<ResourceCacheLoadAttribute>() is not { } mark)
                continue;
            var cache = (IResourceCacheProvider)Activator.CreateInstance(field.FieldType, _ResourceLoaderService, mark.Path)!;
            if (mark.LoadOnInit)
                cache.Load();
            field.SetValue(target, cache);
        }
    }
}
