using Quill.Localization;
using Quill.Settings;
using Quill.UI.Windows;
using TamberLib;
using Zeph.Online.Backend;
using Zeph.Settings.Views;

namespace Zeph.Settings;

/// <summary>The controllers of one settings form: those that port and battle share, and any that its owner adds.</summary>
public sealed class SettingsControllers : IDisposable
{
    readonly ISettingsService _Settings;
    readonly AccountNameSettingsController _AccountName;
    readonly List<IDisposable> _All;

    public SettingsControllers(SettingsPanelSettings form)
    {
        var services = ContainerHolder.Container;
        var localization = services.Require<ILocalization>();
        _Settings = services.Require<ISettingsService>();
        _AccountName = new(services.Require<AccountInfoService>(), services.Require<IWindowsService>(), localization, form.AccountNameView);
        _All =
        [
            new IntSettingController(_Settings, SettingNames.GraphicsLevel, form.GraphicLevelGroupView),
            new IntSettingController(_Settings, SettingNames.FPSLevel, form.FPSLevelGroupView),
            new IntSettingController(_Settings, SettingNames.RenderScaleLevel, form.RenderScaleLevelGroupView),
            new BoolSettingsController(_Settings, SettingNames.SoundEnabled, form.SoundLevelView),
            new BoolSettingsController(_Settings, SettingNames.MusicEnabled, form.MusicLevelView),
            new BoolSettingsController(_Settings, SettingNames.VoiceEnabled, form.VoiceLevelView),
            new BoolSettingsController(_Settings, SettingNames.CameraShakeEnabled, form.CameraShakeView),
            new DistanceUnitController(_Settings, form.UnitMeasurementMilliView),
            new FloatSettingsController(_Settings, SettingNames.MouseSpeed, form.MouseSpeedView),
            new LanguageSettingsController(localization, services.Require<LocalizationSettings>(), form.LanguageGroupView),
            new BoolSettingsController(_Settings, SettingNames.HapticEnabled, form.HapticView),
            _AccountName,
        ];
    }

    public T Add<T>(T controller) where T : IDisposable
    {
        _All.Add(controller);
        return controller;
    }

    /// <summary>The player leaves the form: a name that was not applied is dropped, and the graphics settings take effect.</summary>
    public void Leave()
    {
        _AccountName.Reset();
        _Settings.ApplySettings();
    }

    public void Dispose() => _All.ForEach(controller => controller.Dispose());
}
