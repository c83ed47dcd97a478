/*
 * Stores each named value as its own file, with StoredBytes converting between values and bytes.
 * Saving and clearing both pass through Change, which works out the path and runs the disk action
 * under OptionalFiles. Loading falls back to the caller's default at three points: no file, an
 * unreadable file, or bytes that don't decode.
 */
using MessagePack;
using Quill.Serialization;
using Quill.Settings;

namespace Quill.Hosting;

/// <summary>
/// One MessagePack file for each name in the data folder. Files are replaced as a whole, so a power cut never leaves half of one.
/// </summary>
public class VantorLocalStorage : IStorage
{
    readonly OptionalFiles _Disk = new();

    public T LoadData<T>(string name, T @default)
    {
        string path = GetPath(name);
        if (!File.Exists(path))
            return @default;
        try
        {
            return StoredBytes.Decode(SafeFile.Retry(() => File.ReadAllBytes(path)), name, @default);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} cannot be read, and the game goes on with its defaults: {exception.Message}");
            return @default;
        }
    }

    public void SaveData<T>(string name, T data)
    {
        // Encoding happens before the disk is touched, so data that can't be serialized throws to
        // the caller and leaves the old file as it was.
        byte[] bytes = StoredBytes.Encode(data);
        Change(name, path => SafeFile.WriteBytes(path, bytes));
    }

    public void ClearData<T>(string name) => Change(name, File.Delete);

    static string GetPath(string fileName) => App.Current.Data.PathOf(fileName);

    void Change(string name, Action<string> change)
    {
        string path = GetPath(name);
        _Disk.TrySave(path, () => change(path));
    }
}

static class StoredBytes
{
    public static byte[] Encode<T>(T data) => MessagePackSerializer.Serialize(data, MessagePackFormat.Options);

    public static T Decode<T>(byte[] bytes, string name, T @default)
    {
        try
        {
            // Stored nil can decode to null for a class, and that is returned instead of the
            // default.
            return MessagePackSerializer.Deserialize<T>(bytes, MessagePackFormat.Options);
        }
        catch (MessagePackSerializationException error)
        {
            Log.Error($"What is stored as '{name}' cannot be read, so its defaults are used", error);
            return @default;
        }
    }
}
