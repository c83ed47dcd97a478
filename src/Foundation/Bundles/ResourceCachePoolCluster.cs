using Quill.Toolbox;

namespace Quill.Bundles;

/// <summary>A pool for each template of a cache, created on first use. All unused instances are under one root.</summary>
public sealed class ResourceCachePoolCluster<TKey, T>(ResourceCacheProvider<TKey> cache, Action<T>? onCreateInstance = null)
    : IHierarchyItem, IDisposable
    where TKey : notnull
    where T : Component
{
    readonly SceneObject _Root = new(typeof(T).Name + " pools");
    readonly Dictionary<TKey, PrefabPool<T>> _Pools = [];

    public Transform Transform => _Root.Transform;

    /// <exception cref="PlainException">The cache does not contain such a template.</exception>
    public PrefabPool<T> GetPool(TKey key)
    {
        if (_Pools.TryGetValue(key, out var pool))
            return pool;
        var template = cache.Get(key);
        pool = new PrefabPool<T>(template, template.Name, onCreateInstance);
        _Pools[key] = pool;
        Attach(pool);
        return pool;
    }

    public T Pop(TKey key, bool enableOnPop = true) => GetPool(key).Pop(enableOnPop);

    public void Push(TKey key, T instance, bool disableOnPush = true) => GetPool(key).Push(instance, disableOnPush);

    public void Attach(IHierarchyItem item) => item.Transform.Object.SetParent(_Root, keepWorld: true);

    public void Dispose()
    {
        _Pools.Clear();
        _Root.Destroy();
    }
}
