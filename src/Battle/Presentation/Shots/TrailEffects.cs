using System.Collections;
using Quill.Rendering.Effects;
using Zeph.Physics;

namespace Zeph.Presentation.Shots;

/// <summary>The foam and spray above a running torpedo. The track stays for a while after the torpedo is gone.</summary>
public sealed class UnguidedTorpedoTrailEffect : AttachedParticleEffect
{
    const float FadeSeconds = 8;

    protected override IEnumerator PlayFiber()
    {
        PlaySystems();
        while (Controller.Attached)
            yield return Wait.NextFrame;
        Stop();
        yield return Wait.Seconds(FadeSeconds);
    }
}

/// <summary>Keeps an effect level on the waves above its target.</summary>
public sealed class SurfaceAttachmentController : AttachmentController
{
    protected override void Follow(Transform target)
    {
        var place = target.Position;
        Transform.SetPose(place.WithY(OceanSampling.GetOceanSample(place).Position.Y), Rotations.Euler(0, target.Forward.Heading(), 0));
    }
}
