namespace Vantor;

/// <summary>The folder with everything that is stored for a player. Only one process at a time can use it.</summary>
public sealed class DataFolder : IDisposable
{
    readonly FileStream _Lock;
    readonly bool _IsTemporary;

    public DataFolder(string path) : this(path, isTemporary: false) { }

    DataFolder(string path, bool isTemporary)
    {
        Path = System.IO.Path.GetFullPath(path);
        _IsTemporary = isTemporary;
        bool isWritable = false;
        try
        {
            Directory.CreateDirectory(Path);
            File.Create(PathOf($".probe{Environment.ProcessId}"), 1, FileOptions.DeleteOnClose).Dispose();
            isWritable = true;
            _Lock = SafeFile.Retry(() => new FileStream(PathOf(".lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new DataFolderException(Path, isInUse: isWritable && exception is IOException, exception);
        }
    }

    /// <summary>The folder in which this user's programs store their data.</summary>
    public static string DefaultPath => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Zeph");

    public string Path { get; }

    /// <summary>An empty folder that is deleted when disposed.</summary>
    public static DataFolder Temporary() => new(Directory.CreateTempSubdirectory("zeph-").FullName, isTemporary: true);

    /// <summary>The path of a file in this folder. Throws for a name that would lead elsewhere.</summary>
    public string PathOf(string name) => SafeFile.IsPlainName(name)
        ? System.IO.Path.Combine(Path, name)
        : throw new ArgumentException($"'{name}' is not a plain file name.", nameof(name));

    public void Dispose()
    {
        _Lock.Dispose();
        if (_IsTemporary && Directory.Exists(Path))
            Directory.Delete(Path, recursive: true);
    }
}
