using System.Security.Cryptography;
using System.Text.Json;

namespace Quill.Net;

/// <summary>A bundle as a content server's manifest lists it. The hash of its bytes is also its version.</summary>
public sealed record BundleInfo(string Name, string Hash, int Size);

/// <summary>
/// Packs the content that a server may update: each map under its scene's name, the models of each ship and unit under its id, and all
/// weathers and holiday decorations together. The same files always give the same bytes, so a game can tell whether the server has the same
/// content that the game was shipped with. A bundle holds data files only.
/// </summary>
public static class BundleBuilder
{
    /// <summary>The folder of the address, and the name of the manifest in it. Content servers know no other platform.</summary>
    public const string Platform = "Android";
    public const string WeatherBundle = "weather";
    public const int MaxBytes = 16 * 1024 * 1024;

    const string MapFolder = "Maps", WeatherFolder = "Weather", HolidayFolder = "HolidayEvents", ModelFolder = "Models";
    const int HashBytes = 16, MaxWordLength = 64;

    static readonly JsonSerializerOptions _Strict =
        new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>The bundle with the model of a ship, or of a unit of any tier.</summary>
    public static string ModelOf(string mainItemId) => mainItemId.ToLowerInvariant() + "_model";

    /// <summary>The bytes of each bundle, by its name.</summary>
    public static Dictionary<string, byte[]> PackAll(ContentFiles content) => new[] { MapFolder, WeatherFolder, HolidayFolder, ModelFolder }
        .SelectMany(folder => content.List(folder))
        .Select(path => path + ContentFiles.DataEnding)
        .GroupBy(path => BundleOf(path)!)
        .ToDictionary(files => files.Key, files => Pack(content, files));

    public static string HashOf(ReadOnlySpan<byte> bundle) => Convert.ToHexStringLower(SHA256.HashData(bundle).AsSpan(0, HashBytes));

    /// <summary>The hash of those data files that exist. It is the same on every system, in whatever order the paths are given.</summary>
    public static string HashOf(ContentFiles content, IEnumerable<string> paths) => HashOf(Pack(content, paths
        .Select(path => path + ContentFiles.DataEnding)
        .Where(path => content.Find(path) is not null)
        .Order(StringComparer.Ordinal)));

    public static byte[] WriteManifest(Dictionary<string, byte[]> bundles) =>
        JsonSerializer.SerializeToUtf8Bytes(bundles.Select(each => new BundleInfo(each.Key, HashOf(each.Value), each.Value.Length)));

    /// <exception cref="InvalidDataException">The bytes are not a manifest, or it contains names or hashes that cannot be folder
    /// names.</exception>
    public static Dictionary<string, BundleInfo> ReadManifest(byte[] bytes)
    {
        Dictionary<string, BundleInfo> manifest = [];
        foreach (var bundle in Parse<List<BundleInfo?>>(bytes))
        {
            if (bundle is not { Size: > 0 and <= MaxBytes, Hash.Length: 2 * HashBytes } || !IsWord(bundle.Name) || !IsWord(bundle.Hash)
                || !manifest.TryAdd(bundle.Name, bundle))
            {
                throw new InvalidDataException("The manifest lists a bundle that cannot be.");
            }
        }
        return manifest;
    }

    /// <summary>The text of each file, by its path in the content.</summary>
    /// <exception cref="InvalidDataException">The bundle does not match the manifest, or contains a file that does not belong to
    /// it.</exception>
    public static Dictionary<string, string> Unpack(BundleInfo bundle, byte[] bytes)
    {
        if (HashOf(bytes) != bundle.Hash)
            throw new InvalidDataException($"The bundle {bundle.Name} does not match its hash.");
        var files = Parse<Dictionary<string, string>>(bytes);
        return files.All(file => BundleOf(file.Key) == bundle.Name && file.Value is not null)
            ? files
            : throw new InvalidDataException($"The bundle {bundle.Name} holds a file that is not its own.");
    }

    static byte[] Pack(ContentFiles content, IEnumerable<string> paths)
    {
        OrderedDictionary<string, string> texts = [];
        foreach (string path in paths)
            texts[path] = content.ReadText(path).ReplaceLineEndings("\n");
        return JsonSerializer.SerializeToUtf8Bytes(texts);
    }

    /// <summary>
    /// The bundle to which a file belongs; null if a server may not update the file. The ending is cut off manually: where backslashes
    /// separate folders, <see cref="Path"/> would also drop everything before the last one, and a forbidden path could pass.
    /// </summary>
    static string? BundleOf(string path)
    {
        if (!path.EndsWith(ContentFiles.DataEnding, StringComparison.Ordinal))
            return null;
        return path[..^ContentFiles.DataEnding.Length].Split('/') switch
        {
            [MapFolder, var name] when IsWord(name) => name.ToLowerInvariant(),
            [WeatherFolder or HolidayFolder, var name] when IsWord(name) => WeatherBundle,
            [ModelFolder, var name] when IsWord(name) => ModelOf(name),
            _ => null,
        };
    }

    static bool IsWord(string text) =>
        text.Length is > 0 and <= MaxWordLength && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');

    static T Parse<T>(byte[] bytes)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(bytes, _Strict) ?? throw new JsonException("It is empty.");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException(exception.Message, exception);
        }
    }
}
