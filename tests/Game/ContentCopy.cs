namespace Zeph.Tests;

/// <summary>The shipped content in a temporary folder, where a test may damage it.</summary>
sealed class ContentCopy : IDisposable
{
    readonly DirectoryInfo _Folder = Directory.CreateTempSubdirectory("zeph-content-");

    public ContentCopy()
    {
        string shipped = ContentFiles.Shipped.Root;
        foreach (string file in Directory.EnumerateFiles(shipped, "*", SearchOption.AllDirectories))
            File.Copy(file, Place(Path.GetRelativePath(shipped, file)));
    }

    public ContentFiles Files => new(_Folder.FullName);

    /// <summary>Writes a data file or, without a text, deletes it.</summary>
    public ContentCopy With(string path, string? text)
    {
        string file = Place(path + ContentFiles.DataEnding);
        if (text is null)
            File.Delete(file);
        else
            File.WriteAllText(file, text);
        return this;
    }

    public void Dispose() => _Folder.Delete(recursive: true);

    string Place(string path)
    {
        string file = Path.Combine(_Folder.FullName, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }
}
