using Quill.Rendering.Effects;
using Zeph.Physics;

namespace Zeph.Events.Holidays;

/// <summary>Keeps a holiday's decoration with the sea of its scene, without making it the sea's child.</summary>
[UnusedByGame]
public sealed class OceanRendererAttacher : Component
{
    protected override void OnFirstFrame()
    {
        if (App.Stage.Find<OceanController>() is { } ocean)
            Object.GetOrAdd<AttachmentController>().SetTarget(ocean.Transform, setParent: false, ignoreRotation: true);
    }
}
