using System.Threading.Tasks;

namespace TamberLib.State.SaveSystem;

/// <summary>The player's data on the device: the profile, the commands that a backend has yet to accept, and a few named texts.</summary>
/// <remarks>
/// Failures to read or write throw a <see cref="SaveException"/>: an unreadable profile is never mistaken for a missing one.
/// </remarks>
public interface IStorage : IDisposable
{
    /// <summary>The serialized profile, or null when there is none. Setting null changes nothing.</summary>
    byte[]? UserProfile { get; set; }

    bool IsStorageEmpty { get; }

    /// <summary>Whether the profile is missing or fails its check.</summary>
    bool IsUserProfileCorrupted { get; }

    bool IsHaveAnyCommands { get; }

    /// <summary>0 when the log is empty.</summary>
    int FirstCommandSerial { get; }

    /// <inheritdoc cref="FirstCommandSerial"/>
    int LastCommandSerial { get; }

    /// <summary>
    /// Starts to write a profile and the commands that led to it on another thread, all or nothing. Every other member waits for that.
    /// </summary>
    /// <param name="save">Evaluated on that thread, unless it already has been.</param>
    /// <returns>Fails with the exceptions that other members throw.</returns>
    Task Save(Lazy<ProfileSave> save);

    /// <summary>Writes the whole store into a new file, after a save has failed with <see cref="SaveFault.Replaced"/>.</summary>
    void Recreate();

    void BeginTransaction();

    void Commit();

    void Rollback();

    void AddCommand(StoredCommand cmd);

    /// <summary>Includes both ends, in ascending order.</summary>
    List<StoredCommand> GetCommands(int serialFrom, int serialTo);

    /// <summary>Includes both ends. Returns how many were removed.</summary>
    int RemoveCommandsRange(int serialFrom, int serialTo);

    void SetString(string key, string? val);

    /// <summary>The default when the text is missing or fails its check.</summary>
    string GetString(string key, string defaultValue);

    bool IsStringCorrupted(string key);
}

/// <summary>The data that is written together after a frame with commands.</summary>
/// <param name="Commands">Only those that a backend has yet to accept.</param>
public sealed record ProfileSave(byte[] Profile, StoredCommand[] Commands);

/// <summary>A command in the log, with the versions under which it ran.</summary>
/// <param name="Hash">The control hash after it; only the last of the commands written together has one.</param>
public sealed record StoredCommand(
    int SerialNumber, byte[]? SerializedCommandData, uint SharedLogicCrc, uint DefinitionsVersion, int? Hash, long Timestamp)
{
    public Commands.Command ToCommand() =>
        new() { Timestamp = Timestamp, SerialNumber = SerialNumber, SerializedCommandData = SerializedCommandData };
}

public static class StorageExtensions
{
    /// <summary>The keys of the named texts.</summary>
    public const string PlayerIdKey = "PlayerId", ShortIdKey = "ShortId";

    public static List<StoredCommand> GetAllCommands(this IStorage storage) =>
        storage.GetCommands(storage.FirstCommandSerial, storage.LastCommandSerial);

    /// <summary>All of the writes happen, or none.</summary>
    public static void InTransaction(this IStorage storage, Action write)
    {
        storage.BeginTransaction();
        try
        {
            write();
            storage.Commit();
        }
        catch
        {
            storage.Rollback();
            throw;
        }
    }
}
