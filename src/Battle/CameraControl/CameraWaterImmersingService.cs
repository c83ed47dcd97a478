using Quill.Services;
using Quill.Toolbox;
using Zeph.Audio;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>Measures how much of the lens is under water, and muffles the sound accordingly.</summary>
public sealed class CameraWaterImmersingService : ILoadableService, IUnloadableService
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly MainCamera? _MainCamera;
    [Dependency] readonly AudioMixerService _AudioMixerService = null!;

    /// <summary>From 0 (fully above) to 1 (fully below).</summary>
    public float ImmerseLevel { get; private set; }

    public void Load() => _VantorEventProvider.OnLateUpdate += LateUpdate;

    public void Unload()
    {
        _VantorEventProvider.OnLateUpdate -= LateUpdate;

        // A player who leaves a battle from a dived boat must not take the muffled sound along.
        SetImmerseLevel(0);
    }

    void LateUpdate() => SetImmerseLevel(Measure());

    void SetImmerseLevel(float level)
    {
        ImmerseLevel = level;
        _AudioMixerService.MixerUpdate(level);
    }

    float Measure()
    {
        if (_MainCamera.IfAlive() is not { } main)
            return 0;
        Span<Vector3> corners = stackalloc Vector3[4];
        main.GetNearFrustumCorners(corners);
        float bottom = corners[0].Y, top = corners[1].Y;
        return top == bottom ? 0 : Maths.Clamp01((OceanSampling.GetOceanSample(corners[0]).Position.Y - bottom) / (top - bottom));
    }
}
