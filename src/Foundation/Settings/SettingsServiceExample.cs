using Quill.Settings;
using Quill.Signals;
using TamberLib;
using TamberLib.Formatting;
using Vantor.Drawing;
using Zeph.Signals;

namespace Zeph.Settings;

/// <summary>The player's settings. Each change is on disk before the call that made it returns.</summary>
public sealed class SettingsServiceExample : SettingsService<SettingsStateExample>
{
    public const int MaxLevel = (int)GraphicsLevel.Ultra, NormalLevel = 2;
    public const float MinMouseSpeed = 0.2f, MaxMouseSpeed = 3;

    [Dependency] readonly IDefaultGraphicLevelSelector _DefaultGraphicLevelSelector = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly App _App = App.Current;
    Dictionary<GpuKind, int>? _GraphicsLevels;

    bool SpeaksOfMiles => _Localization.CurrentLanguage == SystemLanguage.English;

    public override void Load()
    {
        base.Load();

        // The single level of an earlier version belongs to the graphics of this computer, and the player may change computers next.
        if (_GraphicsLevels is null)
            Save();
        _Localization.OnChangeLocale += FollowLanguage;
    }

    protected override SettingsStateExample CreateDefaultState()
    {
        int level = _DefaultGraphicLevelSelector.GetDefaultGraphicsLevel();
        _SignalBus.FireSignal(new InitialGraphicLevelSignal(level));
        return new SettingsStateExample
        {
            GraphicsLevel = level, GraphicsLevels = [], FPSLevel = NormalLevel, RenderScaleLevel = NormalLevel,
            PostprocessingSupported = true, LensFlareSupported = true, HaloSupported = true, BloomSupported = true,
            ShadowsBufferSupported = true, TextureFogSupported = true, BlurSupported = true, FogSupported = true,
            InstancingSupported = true, WindSettings = true,
            MusicEnabled = true, SoundEnabled = true, VoiceEnabled = true,
            CameraShakeEnabled = true, HapticEnabled = true, ChatEnabled = true,
            UnitMeasurementMilli = SpeaksOfMiles,
        };
    }

    protected override void Correct(SettingsStateExample state)
    {
        int level = state.GraphicsLevelOn(_App.Graphics.GpuKind) ?? _DefaultGraphicLevelSelector.GetDefaultGraphicsLevel();
        state.GraphicsLevel = Math.Clamp(level, 0, MaxLevel);
        _GraphicsLevels = state.GraphicsLevels;
        state.RenderScaleLevel = Math.Clamp(state.RenderScaleLevel, 0, MaxLevel);
        if (state.MouseSpeed is not (>= MinMouseSpeed and <= MaxMouseSpeed))
            state.MouseSpeed = 1;

        // Earlier versions did not store the choice, but a unit can differ from the language's only if the player has chosen it.
        state.DistanceUnitChosen |= state.UnitMeasurementMilli != SpeaksOfMiles;
    }

    protected override void AddOtherState(SettingsStateExample state)
    {
        _GraphicsLevels ??= [];
        _GraphicsLevels[_App.Graphics.GpuKind] = state.GraphicsLevel;
        state.GraphicsLevels = _GraphicsLevels;
    }

    void FollowLanguage()
    {
        if (!GetValue<bool>(SettingNames.DistanceUnitChosen).Value)
            SetValue(SettingNames.UnitMeasurementMilli, SpeaksOfMiles);
    }
}
