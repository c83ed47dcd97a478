namespace Quill.Settings;

/// <summary>Keeps small values on the device between runs, each whole under a name that its owner chooses.</summary>
public interface IStorage
{
    /// <summary>The very <paramref name="default"/> when nothing is stored, or, with an error in the log, nothing readable.</summary>
    T LoadData<T>(string name, T @default);

    /// <summary>A disk that refuses is an error in the log, never an exception.</summary>
    void SaveData<T>(string name, T data);

    void ClearData<T>(string name);
}
