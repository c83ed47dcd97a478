namespace Vantor;

/// <summary>The data folder cannot be used.</summary>
/// <param name="isInUse">Whether the program is already running with this folder. If not, the system denies writing to it.</param>
public sealed class DataFolderException(string folder, bool isInUse, Exception cause) : PlainException(isInUse
    ? $"The data folder {folder} is in use. Close the program that is already running, or choose another folder with --data DIR."
    : $"Cannot write to the data folder {folder}: {cause.Message} Make it writable, or choose another with --data DIR.", cause)
{
    public string Folder => folder;
    public bool IsInUse => isInUse;
}
