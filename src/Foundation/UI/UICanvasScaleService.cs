using Quill.Services;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.UI;

/// <summary>Knows the size of the canvas for which screens are designed.</summary>
public sealed class UICanvasScaleService : ILoadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    public static Vector2 BaseReferenceResolution => new(1920, 1080);

    /// <summary>Only a tablet would show more than the base.</summary>
    public float ReferenceResolutionScale => 1;
    public Vector2 ReferenceResolution => BaseReferenceResolution * ReferenceResolutionScale;

    public void Load() => _SignalBus.FireSignal(new UICanvasScalingInitializedSignal());
}
