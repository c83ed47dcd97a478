namespace Quill.Caching;

/// <summary>Computes the value for a key on first use and keeps it for good. Not thread-safe.</summary>
public abstract class CacheProvider<TKey, TValue> where TKey : notnull
{
    readonly Dictionary<TKey, TValue> _Cache = [];

    public TValue this[TKey key] => Get(key);

    public virtual TValue Get(TKey key)
    {
        if (!_Cache.TryGetValue(key, out var value))
        {
            value = ExtractFromCache(key);
            _Cache.Add(key, value);
        }

        return value;
    }

    protected abstract TValue ExtractFromCache(TKey key);
}

public class FuncCacheProvider<TKey, TValue>(Func<TKey, TValue> provider) : CacheProvider<TKey, TValue> where TKey : notnull
{
    protected override TValue ExtractFromCache(TKey key) => provider(key);
}
