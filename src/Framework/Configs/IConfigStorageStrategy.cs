using System.Diagnostics.CodeAnalysis;

namespace Quill.Configs;

/// <summary>The store of configuration records, which are identified by paths without an ending.</summary>
public interface IConfigStorageStrategy
{
    /// <summary>For tools; the game only reads.</summary>
    void Save(IConfig data, string path);

    /// <summary>Logs an error and returns null when the record is missing.</summary>
    IConfig? Load(string path);

    /// <summary>For tools: deletes every record in the folder and below it.</summary>
    void Remove(string path);

    bool TryLoad(string path, [NotNullWhen(true)] out IConfig? config);

    /// <summary>Every record in the folder, ordered by path.</summary>
    IConfig[] LoadAll(string path);
}
