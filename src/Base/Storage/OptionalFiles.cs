namespace Vantor;

/// <summary>
/// Saves what the game can go on without, so a disk that refuses stops nobody. The fault of a file is logged once, and anew only if the
/// file could be saved in between.
/// </summary>
public sealed class OptionalFiles
{
    readonly HashSet<string> _Unsaved = [];

    /// <returns>Whether the disk has done it.</returns>
    public bool TrySave(string path, Action save)
    {
        try
        {
            save();
            _Unsaved.Remove(path);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            if (_Unsaved.Add(path))
                Log.Error($"{path} cannot be saved, and the game goes on without: {exception.Message}");
            return false;
        }
    }
}
