using System.Diagnostics.CodeAnalysis;

namespace Quill.Configs;

/// <summary>Holds the place of a storage in data assets, which import settings can name. It refuses everything.</summary>
public sealed class ConfigStorageConfigAssetStrategy : IConfigStorageStrategy
{
    static NotImplementedException Refusal => new("Configuration records cannot be kept in data assets.");

    public void Save(IConfig data, string path) => throw Refusal;
    public IConfig? Load(string path) => throw Refusal;
    public void Remove(string path) => throw Refusal;
    public bool TryLoad(string path, [NotNullWhen(true)] out IConfig? config) => throw Refusal;
    public IConfig[] LoadAll(string path) => throw Refusal;
}
