using System.Collections;
using Vantor.Drawing.Effects;

namespace Quill.Rendering.Effects;

/// <summary>Plays the particle systems of its object and of those below it until no particle is left.</summary>
public class ParticleEffect : VisualEffect
{
    protected List<ParticleSystem> Systems => field ??= Object.FindAll<ParticleSystem>(Scope.Descendants, inactiveToo: true);

    public ParticleSystem MainParticleSystem => Systems[0];

    protected bool HasLife => Systems.Exists(static system => system.HasLife);

    /// <summary>Stops emitting; the particles in the air live to their end.</summary>
    public override void Stop() => Systems.ForEach(static system => system.Stop());

    protected override IEnumerator PlayFiber()
    {
        PlaySystems();
        yield return Wait.While(() => HasLife);
    }

    protected void PlaySystems() => Systems.ForEach(static system => system.Play());
}

/// <summary>A particle effect that can follow a target, and lets go of it when it has played.</summary>
public class AttachedParticleEffect : ParticleEffect
{
    public required AttachmentController Controller { get; init; }

    /// <summary>Stops when the target is destroyed. Pools outlive scenes, and a fire must not burn on where its ship once was.</summary>
    protected override void OnCreated() => Controller.TargetDestroyed += Stop;

    protected override void AfterPlay() => Controller.ClearTarget();
}

/// <summary>The trail of a moving thing. It lasts as long as it is attached, and a while longer.</summary>
public class ParticleTrailEffect : AttachedParticleEffect
{
    public float AfterLifeTime { get; init; }

    protected override IEnumerator PlayFiber()
    {
        PlaySystems();
        yield return Wait.While(() => HasLife && Controller.Attached);
        Stop();
        yield return Wait.Seconds(AfterLifeTime);
    }
}
