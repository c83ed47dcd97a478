namespace Quill.Settings;

/// <summary>Stores small values on the device between runs, each as a whole under a name chosen by its owner.</summary>
public interface IStorage
{
    /// <summary>
    /// Returns <paramref name="default"/> itself when nothing is stored or, after logging an error, when the data is unreadable.
    /// </summary>
    T LoadData<T>(string name, T @default);

    /// <summary>A failing disk is logged as an error and never throws.</summary>
    void SaveData<T>(string name, T data);

    void ClearData<T>(string name);
}
