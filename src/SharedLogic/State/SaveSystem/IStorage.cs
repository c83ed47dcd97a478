using System.Threading.Tasks;

namespace TamberLib.State.SaveSystem;

/// <summary>What the device keeps of a player: the profile, the commands that a backend has yet to accept, and a few named texts.</summary>
/// <remarks>Whatever cannot be read or written throws a <see cref="SaveException"/>: an unreadable profile never looks like none.</remarks>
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
    /// Begins to write a profile and the commands that led to it, all or nothing, on another thread. Every other member waits for that.
    /// </summary>
    /// <param name="save">That thread makes it, unless somebody has before.</param>
    /// <returns>Fails as other members throw.</returns>
    Task Save(Lazy<ProfileSave> save);

    void BeginTransaction();

    void Commit();

    void Rollback();

    void AddCommand(StoredCommand cmd);

    /// <summary>Both ends included, in ascending order.</summary>
    List<StoredCommand> GetCommands(int serialFrom, int serialTo);

    /// <summary>Both ends included. Returns how many were removed.</summary>
    int RemoveCommandsRange(int serialFrom, int serialTo);

    void SetString(string key, string? val);

    /// <summary>The default when the text is missing or fails its check.</summary>
    string GetString(string key, string defaultValue);

    bool IsStringCorrupted(string key);
}

/// <summary>What is written together after a frame with commands.</summary>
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
