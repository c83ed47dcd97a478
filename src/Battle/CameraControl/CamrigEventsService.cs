/*
 * Listens to the camera brain and adjusts each blend as it is created. A long jump gets the fade
 * as its blender and is framed by a start and a finish signal, with _IsCut carrying that fact from
 * one handler to the other. A NextBlendForceCutSignal makes the next blend instant.
 */
using Quill.Services;
using Quill.Signals;
using Vantor.Drawing.Rigs;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>Turns a blend between cameras that are far apart into a fade, and announces it as a cut.</summary>
public sealed class CamrigEventsService : ILoadableService, IUnloadableService
{
    [Dependency] readonly MainCamera _MainCamera = null!;
    [Dependency] readonly FadeBlend _FadeBlend = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    bool _IsCut, _NextBlendForceCut;

    public void Load()
    {
        _SignalBus.Subscribe<NextBlendForceCutSignal>(_ => _NextBlendForceCut = true, this);
        _MainCamera.Brain.BlendCreated += OnBlendCreated;
        _MainCamera.Brain.BlendFinished += OnBlendFinished;
        _MainCamera.Brain.CameraCut += OnCameraCut;
    }

    public void Unload()
    {
        _MainCamera.Brain.BlendCreated -= OnBlendCreated;
        _MainCamera.Brain.BlendFinished -= OnBlendFinished;
        _MainCamera.Brain.CameraCut -= OnCameraCut;
    }

    void OnBlendCreated(CameraBlend blend)
    {
        // A camera without BlendSettingsView may fade.
        bool mayFade = blend.To.Object.Get<BlendSettingsView>()?.FadeAvailable ?? true;
        if (mayFade && Vector3.Distance(blend.From.State.RawPosition, blend.To.State.RawPosition) > _FadeBlend.FadeBlendDistance)
        {
            blend.Blender = _FadeBlend;
            blend.Duration = _FadeBlend.FadeBlendDuration;
            _IsCut = true;
            _SignalBus.FireSignal(new CameraCutStartSignal());
        }

        // Comes after the fade so that its duration of 0 wins, and the flag is spent on one blend.
        if (_NextBlendForceCut)
        {
            blend.Duration = 0;
            _NextBlendForceCut = false;
        }
    }

    void OnBlendFinished(CameraBlend blend)
    {
        // Ordinary blends were never announced, so their end is not either.
        if (!_IsCut)
            return;
        _IsCut = false;
        _SignalBus.FireSignal(new CameraCutFinishSignal());
    }

    /// <summary>
    /// A cut has no blend to finish the fade, so it is cleared here.
    /// </summary>
    void OnCameraCut(RigCamera camera) => _FadeBlend.Clear();
}
