using System.Collections;
using Vantor.Drawing.Effects;

namespace Quill.Rendering.Effects;

/// <summary>Ribbons that its object leaves behind while it is attached. Then they fade where they are.</summary>
public sealed class TrailEffect : AttachedParticleEffect
{
    List<TrailRenderer> Trails => field ??= Object.FindAll<TrailRenderer>(Scope.Descendants, inactiveToo: true);

    protected override IEnumerator PlayFiber()
    {
        Trails.ForEach(static trail => trail.Emitting = true);
        yield return Wait.While(() => Controller.Attached);
        Trails.ForEach(static trail => trail.Emitting = false);
        yield return Wait.Seconds(Trails.Max(static trail => trail.Time));
    }
}
