using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Settings;

namespace Zeph.CameraControl;

/// <summary>How hard the camera shakes: more and more while a request lasts, dying away afterwards.</summary>
public sealed class ImpactFeedbackService : ILoadableService, IUnloadableService
{
    const float UpDamper = 12, DownDamper = 6;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly ISettingsService? _SettingsService;

    float _TimeActive;

    public bool CameraShakeEnabled { get; private set; } = true;

    /// <summary>From 0 to 1.</summary>
    public float CurrentIntensity { get; private set; }

    public void Load()
    {
        _SignalBus.Subscribe<ImpactFeedbackSignal>(signal => _TimeActive = Math.Max(_TimeActive, signal.Intencity), this);
        _VantorEventProvider.OnUpdate += Update;
        _SettingsService?.SetupAndSubscribe<bool>(SettingNames.CameraShakeEnabled, OnSettingChanged);
    }

    public void Unload()
    {
        _SettingsService.Unsubscribe<bool>(SettingNames.CameraShakeEnabled, OnSettingChanged);
        _VantorEventProvider.OnUpdate -= Update;
    }

    void OnSettingChanged(bool enabled) => CameraShakeEnabled = enabled;

    void Update()
    {
        float seconds = Clock.Current.DeltaTime;
        bool active = _TimeActive > 0;
        CurrentIntensity = Maths.Lerp(CurrentIntensity, active ? 1 : 0, seconds * (active ? UpDamper : DownDamper));
        if (active)
            _TimeActive -= seconds;
    }
}
