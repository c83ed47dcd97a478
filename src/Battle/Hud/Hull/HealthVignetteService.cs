using Vantor.Drawing;
using Zeph.Lifecycle;
using Zeph.Match;

namespace Zeph.Hud.Hull;

/// <summary>The volume that darkens the picture's edges, and the shares of health between which it sets in.</summary>
public sealed class HealthVignetteSettings : Component, ISceneSetting
{
    public const float TopThresholdValue = 0.33f, BottomThresholdValue = 0, Damping = 5;

    public HealthVignetteSettings(SceneObject parent)
    {
        var effects = new PostEffects { Vignette = 0.85f, VignetteColor = new Vector3(0.1f, 0.01f, 0.01f), Saturation = 0.7f };
        var host = new SceneObject("HealthVignette", parent);
        Volume = host.Add(new PostVolume { Effects = effects, Weight = 0, Priority = 1 });
        host.Add(this);
    }

    public PostVolume Volume { get; }
}

/// <summary>Darkens the edges of the picture as the unit that the camera follows nears its end.</summary>
public sealed class HealthVignetteService : HudService
{
    [Dependency] readonly HealthVignetteSettings _Settings = null!;
    [Dependency] readonly CameraTargetProvider _CameraTargetProvider = null!;

    float _TargetValue;

    protected override void Update()
    {
        _CameraTargetProvider.TryGetCameraTargetEntity(out var unit);
        if (World.TryGet(unit, out HealthData health) && health.MaxHealth > 0)
        {
            float share = health.RawHealth / health.MaxHealth;
            _TargetValue = Maths.InverseLerp(HealthVignetteSettings.TopThresholdValue, HealthVignetteSettings.BottomThresholdValue, share);
        }

        float step = Maths.Clamp01(HealthVignetteSettings.Damping * Clock.Current.DeltaTime);
        _Settings.Volume.Weight = Maths.Lerp(_Settings.Volume.Weight, _TargetValue, step);
    }
}
