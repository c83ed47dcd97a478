using System.Text.Json.Serialization;
using VantorDI;

namespace Quill.Configs;

/// <summary>A data file of items with ids, to which other data links instead of copying them.</summary>
[UnusedByGame]
public abstract class ScriptableConfig<T> : DataAsset, IJsonOnSerializing, IJsonOnSerialized, IJsonOnDeserialized
{
    readonly Dictionary<string, T> _DataCache = [];

    /// <summary>The items as stored in the file; filled only while it is read or written.</summary>
    public T[]? Data { get; set; }

    /// <summary>The ids of the items, in the same order. An item without an id gets a new one.</summary>
    public string[]? UniqueIds { get; set; }

    /// <summary>The choices that a tool offers.</summary>
    [JsonIgnore] public List<(string Id, string Text)> SelectableData => [.. _DataCache.Select(item => (item.Key, $"{item.Value}"))];

    public T this[string uniqueId] => Get(uniqueId);

    public T Get(string uniqueId) =>
        _DataCache.TryGetValue(uniqueId, out var item) ? item : throw new KeyNotFoundException($"{AssetName} has no item '{uniqueId}'.");

    void IJsonOnSerializing.OnSerializing()
    {
        Data = _DataCache.Count > 0 ? [.. _DataCache.Values] : null;
        UniqueIds = _DataCache.Count > 0 ? [.. _DataCache.Keys] : null;
    }

    void IJsonOnSerialized.OnSerialized() => DropArrays();

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (Data is not null && UniqueIds is not null)
        {
            foreach (var (index, item) in Data.Index())
                _DataCache.Add(UniqueIds.ElementAtOrDefault(index) ?? Guid.NewGuid().ToString(), item);
        }

        DropArrays();
    }

    void DropArrays()
    {
        Data = null;
        UniqueIds = null;
    }
}

/// <summary>A link to one item of a <see cref="ScriptableConfig{T}"/>, which the owner of the link must set.</summary>
[UnusedByGame]
public abstract class ConfigDataLink<T>
{
    [Dependency] ScriptableConfig<T>? _Config;

    bool _Prepared;

    public string UniqueId { get; set; } = "";

    [JsonIgnore] public ScriptableConfig<T>? Config { get => _Config; set => _Config = value; }

    /// <summary>The item itself.</summary>
    [JsonIgnore]
    public T DataType
    {
        get
        {
            TryPrepareLink();
            return (_Config ?? throw new InvalidOperationException($"The link to '{UniqueId}' has no configuration."))[UniqueId];
        }
    }

    public void TryPrepareLink()
    {
        if (_Prepared)
            return;
        _Prepared = true;
        PrepareLink();
    }

    protected virtual void PrepareLink() { }
}

/// <summary>A link that takes its configuration from the current container on first use.</summary>
[UnusedByGame]
public class AutoConfigDataLink<T> : ConfigDataLink<T>
{
    protected override void PrepareLink() => ContainerHolder.Container.Inject(this);
}
