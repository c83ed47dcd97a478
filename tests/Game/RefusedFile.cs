namespace Zeph.Tests;

/// <summary>
/// A file of the data folder that cannot be written until this is disposed, as on a full disk. Even an administrator cannot write it.
/// </summary>
sealed class RefusedFile : IDisposable
{
    readonly string _Path, _Aside;

    public RefusedFile(DataFolder data, string name)
    {
        _Path = data.PathOf(name);
        _Aside = _Path + ".aside";
        if (File.Exists(_Path))
            File.Move(_Path, _Aside);
        Directory.CreateDirectory(_Path);
    }

    public void Dispose()
    {
        Directory.Delete(_Path);
        if (File.Exists(_Aside))
            File.Move(_Aside, _Path);
    }
}
