using Quill.Composition;
using Quill.Services;
using Quill.Signals;
using Vantor.Interface;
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

/// <summary>For a canvas whose content cannot narrow: it shrinks until all of the reference resolution fits the window.</summary>
[UnusedByGame]
public sealed class UICanvasScaleController : Widget
{
    /// <summary>The first screens are created before the service.</summary>
    protected override void OnFrame()
    {
        if (!CompositionRoot.GlobalContainer.IsRegistred<UICanvasScaleService>())
            return;
        Object.Require<Canvas>().Reference = CompositionRoot.GlobalContainer.Require<UICanvasScaleService>().ReferenceResolution;
        Enabled = false;
    }
}
