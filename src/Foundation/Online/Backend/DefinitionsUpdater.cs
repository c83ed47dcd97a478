/*
 * Keeps a package of definitions in the session's save folder, with its texts scrambled by the
 * device's id. On injection the version of the loaded definitions goes into the shared config, and
 * a stored package is then applied over them. Storing and applying are separate: SaveDefinitions
 * only writes the file and TryApply changes only the running game, so a package that must take
 * effect now and also after a restart needs both calls. Local state skips the file altogether on
 * injection.
 */
using System.Text.Json;
using MessagePack;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.Tables.Defs;
using Zeph.Online;

namespace TamberLib.Online.Backend;

/// <summary>Stores the definitions that a backend has sent, and applies them over the game's own. Offline play never uses them.</summary>
public sealed class DefinitionsUpdater : IDependent
{
    public const string FileName = "definitions_mp.bin";

    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly Definitions _Definitions = null!;
    [Dependency] readonly OnlineSession _Session = null!;

    public int DefinitionsVersion => (int)_ConnectionSettings.SharedConfig.DefinitionsVersion;

    string DefinitionsPath => Path.Combine(_Session.SaveFolder, FileName);

    public void OnInjected()
    {
        if (_ConnectionSettings.UseLocalState)
            return;
        // This comes before the file is read, because TryUpdateDefinitions compares the stored
        // version with this one.
        _ConnectionSettings.SharedConfig.DefinitionsVersion = (uint)_Definitions.ToPackage().Version;
        if (File.Exists(DefinitionsPath))
            TryUpdateDefinitions();
    }

    public void SaveDefinitions(DefsData package) =>
        AccessFileSafely(() => SafeFile.WriteBytes(DefinitionsPath, Serializer.Serialize(Scrambled(package))));

    public void Forget() => AccessFileSafely(() => File.Delete(DefinitionsPath));

    /// <summary>
    /// Applies either the whole package or nothing. Its version counts only if all of it was applied, because otherwise the backend would
    /// not send it again.
    /// </summary>
    public bool TryApply(DefsData package)
    {
        try
        {
            _Definitions.Apply(package);
            // Reached only if Apply did not throw, so a rejected package leaves the previous
            // version in place.
            _ConnectionSettings.SharedConfig.DefinitionsVersion = (uint)package.Version;
            return true;
        }
        catch (Exception exception) when (exception is JsonException or ContentException)
        {
            Log.Error($"Invalid definitions data: {exception.Message} {exception.InnerException}");
            return false;
        }
    }

    /// <summary>Applying this twice restores the original.</summary>
    static DefsData Scrambled(DefsData package)
    {
        string key = App.Current.Device.Id;
        return new DefsData { PageName = Scramble(package.PageName), Json = Scramble(package.Json), Version = package.Version };

        // XORs each character with the key's character at the same position, starting the key
        // again at its end. Lengths stay the same; a null list becomes an empty one and a null
        // text an empty text.
        List<string> Scramble(List<string>? texts) =>
            texts?.ConvertAll(text => new string([.. (text ?? "").Select((unit, i) => (char)(unit ^ key[i % key.Length]))])) ?? [];
    }

    static void AccessFileSafely(Action work)
    {
        try
        {
            work();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or MessagePackSerializationException)
        {
            Log.Warning($"{FileName} cannot be used, so the backend will send the definitions again: {exception.Message}");
        }
    }

    void TryUpdateDefinitions() => AccessFileSafely(() =>
    {
        var package = Scrambled(Serializer.Deserialize<DefsData?>(File.ReadAllBytes(DefinitionsPath)) ?? new DefsData());
        // A package of the current version brings nothing new, and one that cannot be applied
        // would fail again at the next start, so both are deleted.
        if (package.Version == DefinitionsVersion || !TryApply(package))
            Forget();
    });
}
