namespace Vantor;

/// <summary>Nothing can be kept in the data folder.</summary>
/// <param name="isInUse">Whether the program is already running with it; else the system refuses to write there.</param>
public sealed class DataFolderException(string folder, bool isInUse, Exception cause) : PlainException(isInUse
    ? $"The data folder {folder} is in use. Close the program that is already running, or choose another folder with --data DIR."
    : $"The data folder {folder} cannot be written: {cause.Message} Allow that, or choose another folder with --data DIR.", cause)
{
    public string Folder => folder;
    public bool IsInUse => isInUse;
}
