using System.Text;
using System.Text.Json;

namespace Vantor;

/// <summary>A folder of designer files, by paths like "Config/RespawnSettings". It stores nothing, so any thread may read.</summary>
/// <param name="below">Used for files that this folder lacks.</param>
public sealed class ContentFiles(string root, ContentFiles? below = null)
{
    public const string DataEnding = ".json";

    /// <summary>
    /// Lists each file of a pack, relative to its content. A pack that was unpacked over an older one still contains old files, which must
    /// no longer be used.
    /// </summary>
    public const string PackedFiles = "packed.txt";

    static readonly UTF8Encoding _StrictUtf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    readonly HashSet<string>? _Packed = ReadPackedFiles(root);

    /// <summary>The game's own content: the nearest <c>content</c> folder at or above the program.</summary>
    public static ContentFiles Shipped => field ??= new ContentFiles(FindShipped());

    public string Root => root;

    /// <summary>A file that the pack should have but does not, because only part of it was unpacked; null if it is complete.</summary>
    public string? FindMissing() => _Packed?.FirstOrDefault(file => !File.Exists(Path.Combine(root, file))) is { } missing
        ? Path.GetRelativePath(Path.Combine(root, ".."), Path.Combine(root, missing))
        : null;

    /// <summary>The file for a path with its ending, or null when there is none. A path cannot lead out of the folder.</summary>
    public string? Find(string pathWithEnding) =>
        Resolve(pathWithEnding) is { } file && File.Exists(file) && Belongs(file) ? file : below?.Find(pathWithEnding);

    /// <summary>The paths, without ending, of all files in a folder and its subfolders, sorted.</summary>
    public IReadOnlyList<string> List(string folder, string ending = DataEnding)
    {
        var listedBelow = below?.List(folder, ending) ?? [];
        if (Resolve(folder) is not { } directory || !Directory.Exists(directory))
            return listedBelow;
        var files = Directory.EnumerateFiles(directory, "*" + ending, SearchOption.AllDirectories).Where(Belongs);
        var paths = files.Select(file => PathOf(file)[..^ending.Length]);
        return [.. paths.Union(listedBelow).Order(StringComparer.Ordinal)];
    }

    /// <summary>A text file that must exist.</summary>
    /// <exception cref="ContentException">The file is missing or not saved as UTF-8.</exception>
    public string ReadText(string pathWithEnding)
    {
        string file = Require(pathWithEnding);
        try
        {
            return File.ReadAllText(file, _StrictUtf8);
        }
        catch (DecoderFallbackException exception)
        {
            throw new ContentException(DisplayPath(pathWithEnding), "not saved as UTF-8", exception);
        }
    }

    /// <summary>Reads the record in a data file, which must exist and hold a <typeparamref name="T"/>.</summary>
    public T Read<T>(string path) where T : class
    {
        object record = Read(path);
        return record as T
            ?? throw new ContentException(DisplayPath(path + DataEnding), $"holds a {record.GetType().Name}, not a {typeof(T).Name}");
    }

    /// <summary>Reads the record in a data file, whose "kind" names its class.</summary>
    /// <exception cref="ContentException">The file is missing or broken.</exception>
    public object Read(string path)
    {
        string file = Require(path + DataEnding);
        try
        {
            object record = ContentJson.Parse(File.ReadAllBytes(file));
            if (record is DataAsset asset)
            {
                asset.AssetName = Path.GetFileName(path);
                asset.OnLoaded();
            }

            return record;
        }
        catch (Exception exception) when (exception is not (ContentException or OutOfMemoryException))
        {
            string fault = exception is JsonException json ? ContentJson.Describe(json) : exception.Message;
            throw new ContentException(DisplayPath(path + DataEnding), fault, exception);
        }
    }

    /// <summary>A file's path as messages show it.</summary>
    public static string DisplayPath(string pathWithEnding) => "content/" + pathWithEnding;

    string Require(string pathWithEnding) => Find(pathWithEnding) ?? throw new ContentException(
        DisplayPath(pathWithEnding), FindInOtherCase(pathWithEnding) is { } other ? $"no such file, but there is {other}" : "no such file");

    string? FindInOtherCase(string pathWithEnding) =>
        Resolve(pathWithEnding) is { } file && Path.GetDirectoryName(file) is { } folder && Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder).Select(Path.GetFileName)
                .FirstOrDefault(name => Path.GetFileName(file).Equals(name, StringComparison.OrdinalIgnoreCase))
            : null;

    bool Belongs(string file) => _Packed?.Contains(PathOf(file)) != false;

    string PathOf(string file) => Path.GetRelativePath(root, file).Replace('\\', '/');

    string? Resolve(string path)
    {
        string[] steps = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
        return steps.All(SafeFile.IsPlainName) ? Path.Combine([root, .. steps]) : null;
    }

    static HashSet<string>? ReadPackedFiles(string root)
    {
        string list = Path.Combine(root, PackedFiles);
        return File.Exists(list) ? [.. File.ReadLines(list)] : null;
    }

    static string FindShipped()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(content))
                return content;
        }

        throw new PlainException(
            $"There is no folder 'content' at or above {AppContext.BaseDirectory}. Unpack the whole game again.");
    }
}
