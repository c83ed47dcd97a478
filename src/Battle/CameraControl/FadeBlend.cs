using Quill.UI.Interpolators;
using Vantor.Drawing.Rigs;

namespace Zeph.CameraControl;

/// <summary>Replaces a camera flight that would be too long: the picture darkens, jumps at half time, and comes back.</summary>
public sealed class FadeBlend : Component, ICustomBlender, ISceneSetting
{
    /// <summary>Over the scene, under its interface.</summary>
    const int CanvasOrder = -5;

    /// <summary>The share of the whole blend that each fade takes: the picture must be dark before the jump.</summary>
    const float FadeShare = 0.4f;

    public FadeBlend(SceneObject parent, FadeSettings settings)
    {
        var screen = Ui.Screen("CameraFade", CanvasOrder, parent);
        screen.Plate(Color.Black).Stretch();
        FadeDriver = UIFade.AddTo(screen, settings.Seconds * FadeShare);
        FadeBlendDistance = settings.Distance;
        FadeBlendDuration = settings.Seconds;
        screen.Add(this);
    }

    public UIInterpolatorDriver FadeDriver { get; }
    public float FadeBlendDistance { get; }
    public float FadeBlendDuration { get; }

    public CameraState GetIntermediateState(IRigCamera from, IRigCamera to, float share)
    {
        bool beforeJump = share < 0.5f;
        FadeTo(beforeJump ? 1 : 0);
        return beforeJump ? from.State : to.State;
    }

    public void Clear() => FadeTo(0);

    void FadeTo(float darkness)
    {
        if (FadeDriver.IsAlive() && FadeDriver.TargetFraction != darkness)
            FadeDriver.SetTargetFraction(darkness);
    }
}

/// <summary>Sits beside a virtual camera and says whether a blend to it may become a fade.</summary>
public sealed class BlendSettingsView : Component
{
    public bool FadeAvailable { get; init; }
}
