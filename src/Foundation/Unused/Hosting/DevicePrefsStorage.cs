using Quill.Settings;

namespace Quill.Hosting;

/// <summary>The bytes of a <see cref="VantorLocalStorage"/>, as Base64 text in the device's preferences.</summary>
[UnusedByGame]
public class DevicePrefsStorage : IStorage
{
    static Preferences Preferences => App.Current.Preferences;

    public T LoadData<T>(string name, T @default) =>
        Preferences.GetString(name) is { Length: > 0 } text ? StoredBytes.Decode(BytesOf(text), name, @default) : @default;

    public void SaveData<T>(string name, T data)
    {
        Preferences.SetString(name, Convert.ToBase64String(StoredBytes.Encode(data)));
        Preferences.Flush();
    }

    public void ClearData<T>(string name)
    {
        Preferences.Delete(name);
        Preferences.Flush();
    }

    /// <summary>Damaged text gives no bytes, which are treated like damaged ones.</summary>
    static byte[] BytesOf(string base64)
    {
        var bytes = new byte[base64.Length];
        return Convert.TryFromBase64String(base64, bytes, out int count) ? bytes[..count] : [];
    }
}
