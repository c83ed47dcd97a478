using System.Diagnostics.CodeAnalysis;
using Quill.Configs;
using Quill.Serialization;

namespace Quill.Hosting;

/// <summary>
/// Stores each record in its own content file. A broken file throws an exception with its name and the position of the error.
/// </summary>
[UnusedByGame]
public class ConfigStorageByteStrategy : IConfigStorageStrategy
{
    static ContentFiles Content => App.Current.Content;

    public IConfig? Load(string path)
    {
        if (!TryLoad(path, out var config))
            Log.Error("config is missing at path " + path);
        return config;
    }

    public bool TryLoad(string path, [NotNullWhen(true)] out IConfig? config)
    {
        config = Content.Find(path + ContentFiles.DataEnding) is null ? null : Content.Read<IConfig>(path);
        return config is not null;
    }

    public IConfig[] LoadAll(string path) => [.. Content.List(path).Select(Content.Read<IConfig>)];

    public void Save(IConfig data, string path)
    {
        if (!path.Split('/').All(SafeFile.IsPlainName))
            throw new ArgumentException($"'{path}' is not a path within the content.", nameof(path));
        SafeFile.WriteBytes(Path.Combine(Content.Root, path + ContentFiles.DataEnding), BinaryObjectSerializer.Serialize(data));
    }

    /// <summary>Other designer data uses the same ending and folders as these records, and is kept.</summary>
    public void Remove(string path)
    {
        foreach (var record in Content.List(path).Where(HoldsConfig))
            File.Delete(Content.Find(record + ContentFiles.DataEnding)!);
    }

    static bool HoldsConfig(string path)
    {
        try
        {
            return Content.Read(path) is IConfig;
        }
        catch (ContentException)
        {
            return false;
        }
    }
}
