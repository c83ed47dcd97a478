using System.Collections;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>An effect on a model whose strength a view sets every frame. It is switched off once its last traces have faded.</summary>
public abstract class FadingEffect : Component
{
    Routine? _Hiding;
    bool _WasShown;

    protected abstract float FadeSeconds { get; }

    /// <summary>From 0 (nothing) to 1.</summary>
    public void SetValue(float value)
    {
        if (value != 0)
        {
            Stop(_Hiding);
            _Hiding = null;
            _WasShown = true;
            Object.Active = true;
        }

        if (!Object.ActiveInHierarchy)
            return;
        SetTint(Color.White.WithAlpha(value));
        if (value == 0)
            _Hiding ??= Start(Hide());
    }

    protected abstract void SetTint(Color tint);

    protected override void OnCreated() => Object.Active = _WasShown;

    protected override void OnDisabled() => _Hiding = null;

    IEnumerator Hide()
    {
        yield return Wait.Seconds(FadeSeconds);
        Object.Active = false;
    }
}

/// <summary>The cloud around an airplane that turns hard.</summary>
public sealed class AirBurstEffect : FadingEffect
{
    public required ParticleSystem _Particle;

    protected override float FadeSeconds => _Particle.Duration;

    protected override void SetTint(Color tint) => _Particle.Tint = tint;
}

/// <summary>The thread of vapour from a wing tip.</summary>
public sealed class AirFlowEffect : FadingEffect
{
    public required TrailRenderer _Trail;

    protected override float FadeSeconds => _Trail.Time;

    protected override void SetTint(Color tint) => _Trail.Tint = tint;
}
