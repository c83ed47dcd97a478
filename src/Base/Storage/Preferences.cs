using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantor;

/// <summary>A small file of keys and values. Changes are written to the disk by <see cref="Flush"/>.</summary>
public sealed partial class Preferences
{
    public const string FileName = "preferences.json";

    readonly string _Path;
    readonly SortedDictionary<string, string> _Values;
    readonly OptionalFiles _Disk = new();
    bool _Changed;

    public Preferences(string path) : this(path, ReadOrSetAside(path)) { }

    Preferences(string path, SortedDictionary<string, string> values)
    {
        _Path = path;
        _Values = new(values, StringComparer.Ordinal);
    }

    /// <summary>Raised before changes are written, for values that change constantly and are not worth a write on their own.</summary>
    public event Action? Flushing;

    /// <summary>
    /// For the window, which opens before the log: a file that cannot be read counts as empty and is left as it is, so that the game deals
    /// with it when it can log what has happened.
    /// </summary>
    public static Preferences LoadOrEmpty(string path)
    {
        try
        {
            return new Preferences(path, Read(path));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            return new Preferences(path, []);
        }
    }

    [UnusedByGame]
    public bool Has(string key) => _Values.ContainsKey(key);

    public string? GetString(string key) => _Values.GetValueOrDefault(key);
    public int GetInt(string key, int fallback = 0) => Get(key, fallback);
    public float GetFloat(string key, float fallback = 0) => Get(key, fallback);

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetString(string key, string value)
    {
        _Changed |= GetString(key) != value;
        _Values[key] = value;
    }

    public void Delete(string key) => _Changed |= _Values.Remove(key);

    [UnusedByGame]
    public void DeleteAll()
    {
        _Changed |= _Values.Count > 0;
        _Values.Clear();
    }

    /// <summary>Never throws because of the disk. Changes that cannot be written now are written by a later call.</summary>
    /// <returns>Whether everything is on the disk. Only code that takes money has to check this.</returns>
    public bool Flush()
    {
        if (!_Changed)
            return true;
        Flushing?.Invoke();
        _Changed = !_Disk.TrySave(_Path, Write);
        return !_Changed;
    }

    /// <summary>
    /// Only this user can read the file: the values include the device's id, which gives access to the player's accounts on servers.
    /// </summary>
    void Write() => SafeFile.WriteSecret(_Path, JsonSerializer.SerializeToUtf8Bytes(_Values, Format.Default.Values));

    static SortedDictionary<string, string> Read(string path) => Path.Exists(path)
        ? JsonSerializer.Deserialize(SafeFile.Retry(() => File.ReadAllText(path)), Format.Default.Values) ?? []
        : [];

    static SortedDictionary<string, string> ReadOrSetAside(string path)
    {
        try
        {
            return Read(path);
        }
        catch (JsonException exception)
        {
            SetAside(path, exception);
            return [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new PlainException("Cannot read the preferences. Close the program that is using them, allow the game to read them, "
                + $"or choose another folder with --data DIR. {exception.Message}");
        }
    }

    /// <summary>Somebody who has edited the file by hand can fix it, and an older damaged one may hold more than the newest.</summary>
    static void SetAside(string path, JsonException damage)
    {
        string kept = Enumerable.Range(1, int.MaxValue - 1)
            .Select(number => Path.ChangeExtension(path, $"damaged-{number}{Path.GetExtension(path)}"))
            .First(name => !File.Exists(name));
        File.Move(path, kept);
        Log.Error($"{path}: {damage.Message} The preferences start afresh, and the old ones are kept as {kept}.");
    }

    T Get<T>(string key, T fallback) where T : IParsable<T> =>
        T.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    [JsonSourceGenerationOptions(WriteIndented = true)]
    [JsonSerializable(typeof(SortedDictionary<string, string>), TypeInfoPropertyName = "Values")]
    sealed partial class Format : JsonSerializerContext;
}
