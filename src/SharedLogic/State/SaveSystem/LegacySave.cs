using Quill.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Numbers;

namespace TamberLib.State.SaveSystem;

/// <summary>
/// The files in which earlier builds saved the player. They are only read, to copy them into the store, and never changed or deleted, even
/// if they are damaged.
/// </summary>
public sealed class LegacySave(string folder, Preferences preferences)
{
    public const string ProfileFile = "saveRealtime.bin", LogFile = "commands.bin", SaveCrcKey = "SaveCRC";

    /// <summary>Earlier builds ignored records that begin further into the log than this.</summary>
    const int MaxBytesPerRequest = 10240;

    static readonly MessagePackSerializerOptions _Compressed = MessagePackFormat.Untrusted.WithCompression(MessagePackCompression.Lz4Block);

    /// <summary>Does nothing when the store already has a profile, even one that cannot be read.</summary>
    public void MigrateTo(IStorage storage)
    {
        if (!File.Exists(Path.Combine(folder, ProfileFile)) || !storage.IsStorageEmpty || ReadProfile() is not { } profile)
            return;

        storage.InTransaction(() =>
        {
            storage.UserProfile = profile;
            storage.RemoveCommandsRange(storage.FirstCommandSerial, storage.LastCommandSerial);
            foreach (var command in ReadCommands().DistinctBy(command => command.SerialNumber))
                storage.AddCommand(command);
            storage.SetString(StorageExtensions.PlayerIdKey, preferences.GetString(StorageExtensions.PlayerIdKey) ?? "");
        });
        Log.Info("Migration from FileSystemStorage to SQLiteStorage completed");
    }

    byte[]? ReadProfile()
    {
        byte[] profile = File.ReadAllBytes(Path.Combine(folder, ProfileFile));
        int expected = preferences.GetInt(SaveCrcKey);
        if (expected == 0 || expected == (int)Crc32.Compute(profile))
            return profile;

        Log.Error("FileSystemStorage.Storage: file with UserProfile has wrong CRC, returning null!");
        return null;
    }

    /// <summary>Returns the commands before the first unreadable record.</summary>
    List<StoredCommand> ReadCommands()
    {
        List<StoredCommand> commands = [];
        string path = Path.Combine(folder, LogFile);
        if (!File.Exists(path))
            return commands;

        using var log = new BinaryReader(new MemoryStream(File.ReadAllBytes(path)));
        try
        {
            while (log.BaseStream.Position < Math.Min(log.BaseStream.Length, MaxBytesPerRequest))
                commands.AddRange(CommandsOf(ReadRecord(log)));
        }
        catch (Exception exception) when (exception is InvalidDataException or EndOfStreamException or MessagePackSerializationException)
        {
            Log.Error($"CommandProcessor: Can't restore serialized SL commands from disk. {exception.Message}");
        }

        return commands;
    }

    /// <summary>A record consists of a length, that many bytes of a batch, and their CRC.</summary>
    static CommandBatch? ReadRecord(BinaryReader log)
    {
        int length = log.ReadInt32();
        if (length < 0 || length > log.BaseStream.Length)
            throw new EndOfStreamException();

        byte[] payload = log.ReadBytes(length);
        uint stored = log.ReadUInt32();
        uint computed = Crc32.Compute(payload);
        return stored == computed
            ? MessagePackSerializer.Deserialize<CommandBatch?>(payload, _Compressed)
            : throw new InvalidDataException($"Broken command in log, wrong CRC {stored} {computed}");
    }

    static IEnumerable<StoredCommand> CommandsOf(CommandBatch? batch) =>
        batch?.commandsList is null ? [] : batch.ToStored(batch.controlHash);
}
