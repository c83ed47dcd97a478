namespace Quill.Settings;

/// <summary>The player's settings by name. An unknown name and a wrong type both throw.</summary>
public interface ISettingsService
{
    IReadonlyReactiveSetting<T> GetValue<T>(string name);

    /// <summary>Sets the setting and saves all settings.</summary>
    ISettingsService SetValue<T>(string name, T value);

    /// <summary>Announces the applied settings that have changed. A settings screen calls this when it closes.</summary>
    void ApplySettings();

    void Save();

    object? GetObjValue(string name);

    ISettingsService SetObjValue(string name, object? value);
}

/// <summary>The usual way to follow a setting.</summary>
public static class SettingsExtensions
{
    /// <summary>Calls back now with the current value, and then after every change.</summary>
    public static void SetupAndSubscribe<T>(this ISettingsService settingsService, string setting, Action<T> onChangeCallback)
    {
        var followed = settingsService.GetValue<T>(setting);
        onChangeCallback(followed.Value);
        followed.Changed += onChangeCallback;
    }

    public static void Unsubscribe<T>(this ISettingsService? settingsService, string setting, Action<T> onChangeCallback)
    {
        if (settingsService is not null)
            settingsService.GetValue<T>(setting).Changed -= onChangeCallback;
    }
}
