using System.Text;
using Quill.Net;

namespace Zeph.Bundles;

/// <summary>Downloaded bundles on disk, unpacked, a folder for each version. A folder is there whole or not at all.</summary>
sealed class BundleCache(DataFolder data)
{
    const string Unfinished = "unfinished";

    readonly string _Root = data.PathOf("Bundles");

    public string FolderOf(BundleInfo bundle) => Path.Combine(_Root, $"{bundle.Name}.{bundle.Hash}");

    public bool Holds(BundleInfo bundle) => Directory.Exists(FolderOf(bundle));

    /// <summary>Checks the bundle, and keeps it in the place of its older versions.</summary>
    /// <param name="shipped">A file that the game knows must stay of its kind.</param>
    /// <exception cref="InvalidDataException">It is not the bundle that was promised.</exception>
    /// <exception cref="UnreadableBundleException">It is, but this game is too old to read it.</exception>
    public void Store(BundleInfo bundle, byte[] bytes, ContentFiles shipped)
    {
        var files = BundleBuilder.Unpack(bundle, bytes);
        string unfinished = Path.Combine(_Root, Unfinished);
        Directory.CreateDirectory(_Root);
        foreach (string old in Directory.GetDirectories(_Root, bundle.Name + ".*").Concat(Directory.GetDirectories(_Root, Unfinished)))
            Directory.Delete(old, recursive: true);

        Directory.CreateDirectory(unfinished);
        try
        {
            foreach (var (path, text) in files)
            {
                SafeFile.WriteBytes(Path.Combine(unfinished, path), Encoding.UTF8.GetBytes(text));
                CheckReadable(new ContentFiles(unfinished), shipped, path[..^ContentFiles.DataEnding.Length]);
            }
            Directory.Move(unfinished, FolderOf(bundle));
        }
        finally
        {
            if (Directory.Exists(unfinished))
                Directory.Delete(unfinished, recursive: true);
        }
    }

    static void CheckReadable(ContentFiles fresh, ContentFiles shipped, string path)
    {
        try
        {
            object record = fresh.Read(path);
            if (shipped.Find(path + ContentFiles.DataEnding) is not null && shipped.Read(path).GetType() != record.GetType())
                throw new UnreadableBundleException($"{path} is of another kind than the game's own.");
        }
        catch (ContentException exception)
        {
            throw new UnreadableBundleException(exception.Message, exception);
        }
    }
}

/// <summary>A server's content is newer than what this game understands. To fetch it again would not help.</summary>
sealed class UnreadableBundleException(string message, Exception? cause = null) : Exception(message, cause);
