namespace Vantor;

/// <summary>
/// Saves files that the game does not depend on, so a failing disk does not stop it. A file's error is logged once, and again only if the
/// file could be saved in between.
/// </summary>
public sealed class OptionalFiles
{
    readonly HashSet<string> _Unsaved = [];

    /// <returns>Whether the file was saved.</returns>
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
