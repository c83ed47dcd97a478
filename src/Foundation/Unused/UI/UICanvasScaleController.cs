using Quill.Composition;
using Vantor.Interface;

namespace Zeph.UI;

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
