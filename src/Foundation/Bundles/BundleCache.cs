using System.Text;
using Quill.Net;

namespace Zeph.Bundles;

/// <summary>Downloaded bundles on disk, unpacked, with a folder for each version. Folders are created complete or not at all.</summary>
sealed class BundleCache(DataFolder data)
{
    const string Unfinished = "unfinished", Partial = ".partial";

    readonly string _Root = data.PathOf("Bundles");

    public string FolderOf(BundleInfo bundle) => Path.Combine(_Root, $"{bundle.Name}.{bundle.Hash}");

    /// <summary>Whether the bundle is there and can be read, since another version of the game may have fetched it.</summary>
    public bool Holds(BundleInfo bundle, ContentFiles shipped)
    {
        var cached = new ContentFiles(FolderOf(bundle));
        return Directory.Exists(cached.Root) && cached.List("").All(path => FaultOf(cached, shipped, path) is null);
    }

    /// <summary>
    /// Checks the bundle, and stores it in place of its older versions. Weathers and decorations are independent of each other, so only
    /// those that need a newer game are left out. <see cref="Holds"/> is false for such an incomplete bundle, since the next version of the
    /// game may be able to read the rest.
    /// </summary>
    /// <param name="shipped">A file that replaces a shipped one must be of the same kind.</param>
    /// <returns>Its folder, and the paths of the files that were left out.</returns>
    /// <exception cref="InvalidDataException">It does not match the manifest.</exception>
    /// <exception cref="UnreadableBundleException">It does, but this game is too old to read it.</exception>
    public (string Folder, List<string> LeftOut) Store(BundleInfo bundle, byte[] bytes, ContentFiles shipped)
    {
        var files = BundleBuilder.Unpack(bundle, bytes);
        string unfinished = Path.Combine(_Root, Unfinished);
        Directory.CreateDirectory(_Root);
        foreach (string old in Directory.GetDirectories(_Root, bundle.Name + ".*").Concat(Directory.GetDirectories(_Root, Unfinished)))
            Directory.Delete(old, recursive: true);

        List<string> leftOut = [];
        Directory.CreateDirectory(unfinished);
        try
        {
            foreach (var (file, text) in files)
            {
                string place = Path.Combine(unfinished, file), path = file[..^ContentFiles.DataEnding.Length];
                SafeFile.WriteBytes(place, Encoding.UTF8.GetBytes(text));
                if (FaultOf(new ContentFiles(unfinished), shipped, path) is not { } fault)
                    continue;
                if (bundle.Name != BundleBuilder.WeatherBundle)
                    throw new UnreadableBundleException(fault);
                Log.Warning($"The server's {path} needs a newer game: {fault}");
                File.Delete(place);
                leftOut.Add(path);
            }

            string folder = FolderOf(bundle) + (leftOut.Count > 0 ? Partial : "");
            Directory.Move(unfinished, folder);
            return (folder, leftOut);
        }
        finally
        {
            if (Directory.Exists(unfinished))
                Directory.Delete(unfinished, recursive: true);
        }
    }

    /// <summary>Why this game cannot use a file; null if it can.</summary>
    static string? FaultOf(ContentFiles fresh, ContentFiles shipped, string path)
    {
        try
        {
            object record = fresh.Read(path);
            return shipped.Find(path + ContentFiles.DataEnding) is not null && shipped.Read(path).GetType() != record.GetType()
                ? $"{path} is of another kind than the game's own."
                : null;
        }
        catch (ContentException exception)
        {
            return exception.Message;
        }
    }
}

/// <summary>A server's content needs a newer game. Fetching it again would not help.</summary>
sealed class UnreadableBundleException(string message) : Exception(message);
