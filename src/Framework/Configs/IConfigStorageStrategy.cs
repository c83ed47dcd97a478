using System.Diagnostics.CodeAnalysis;

namespace Quill.Configs;

/// <summary>Where configuration records are kept, by paths without an ending.</summary>
public interface IConfigStorageStrategy
{
    /// <summary>For tools; the game only reads.</summary>
    void Save(IConfig data, string path);

    /// <summary>A missing record is an error in the log, and null.</summary>
    IConfig? Load(string path);

    /// <summary>For tools: deletes every record in the folder and below it.</summary>
    void Remove(string path);

    bool TryLoad(string path, [NotNullWhen(true)] out IConfig? config);

    /// <summary>Every record in the folder, in the order of their paths.</summary>
    IConfig[] LoadAll(string path);
}
