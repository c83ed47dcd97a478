using Quill.Settings;
using Zeph.Settings.Views;

namespace Zeph.Settings;

/// <summary>Shows a setting on a view, and stores what the player chooses there. It does not follow changes made elsewhere.</summary>
public abstract class SettingsController<T> : IDisposable
{
    readonly ISettingsService _SettingsService;
    readonly string _SettingName;
    readonly ISettingsView<T> _View;

    protected SettingsController(ISettingsService settingsService, string settingName, ISettingsView<T> view)
    {
        _SettingsService = settingsService;
        _SettingName = settingName;
        _View = view;
        view.SetValue(settingsService.GetValue<T>(settingName).Value);
        view.OnChoose += OnChoose;
    }

    public void Dispose() => _View.OnChoose -= OnChoose;

    void OnChoose(T value) => _SettingsService.SetValue(_SettingName, value);
}

public sealed class BoolSettingsController(ISettingsService settings, string name, ISettingsView<bool> view)
    : SettingsController<bool>(settings, name, view);

public sealed class IntSettingController(ISettingsService settings, string name, ISettingsView<int> view)
    : SettingsController<int>(settings, name, view);

public sealed class FloatSettingsController(ISettingsService settings, string name, ISettingsView<float> view)
    : SettingsController<float>(settings, name, view);

public sealed class StringSettingsController(ISettingsService settings, string name, ISettingsView<string> view)
    : SettingsController<string>(settings, name, view);
