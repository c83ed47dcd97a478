using Quill.Settings;
using Zeph.Settings.Views;

namespace Zeph.Settings;

/// <summary>Shows a setting in a view, and stores the player's choice.</summary>
public abstract class SettingsController<T> : IDisposable
{
    readonly string _SettingName;
    readonly ISettingsView<T> _View;

    protected SettingsController(ISettingsService settingsService, string settingName, ISettingsView<T> view)
    {
        Settings = settingsService;
        _SettingName = settingName;
        _View = view;
        settingsService.SetupAndSubscribe<T>(settingName, view.SetValue);
        view.OnChoose += OnChoose;
    }

    protected ISettingsService Settings { get; }

    public void Dispose()
    {
        Settings.Unsubscribe<T>(_SettingName, _View.SetValue);
        _View.OnChoose -= OnChoose;
    }

    protected virtual void OnChoose(T value) => Settings.SetValue(_SettingName, value);
}

public sealed class BoolSettingsController(ISettingsService settings, string name, ISettingsView<bool> view)
    : SettingsController<bool>(settings, name, view);

/// <summary>Until the player chooses a unit, it follows the language.</summary>
public sealed class DistanceUnitController(ISettingsService settings, ISettingsView<bool> view)
    : SettingsController<bool>(settings, SettingNames.UnitMeasurementMilli, view)
{
    protected override void OnChoose(bool usesMiles)
    {
        Settings.SetValue(SettingNames.DistanceUnitChosen, true);
        base.OnChoose(usesMiles);
    }
}

public sealed class IntSettingController(ISettingsService settings, string name, ISettingsView<int> view)
    : SettingsController<int>(settings, name, view);

public sealed class FloatSettingsController(ISettingsService settings, string name, ISettingsView<float> view)
    : SettingsController<float>(settings, name, view);
