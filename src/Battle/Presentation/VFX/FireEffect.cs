using System.Collections;
using Quill.Rendering.Effects;
using Vantor.Drawing;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>The fire at a muzzle, with fewer particles the farther away it is.</summary>
public sealed class FireEffect : VisualEffect
{
    /// <summary>At least one, the richest first; each serves up to the metres at its place in <see cref="LodDistance"/>.</summary>
    public required IReadOnlyList<SceneObject> EffectLods;
    public float[] LodDistance = [];

    /// <summary>The emitter moves this far out of the barrel, in this many seconds.</summary>
    public required ParticleSystem _CoreParticleSystem;
    public Vector3 _MazzleOffset;
    public float _MazzleMoveTime;

    readonly List<ParticleSystem> _Systems = [];
    InheriteVelocity? _InheriteVelocity;
    SceneObject? _ActiveLod;
    float _Timer;

    [UnusedByGame]
    public void PlayForTest() => Play();

    protected override void OnCreated()
    {
        _InheriteVelocity = Object.Get<InheriteVelocity>();
        foreach (var level in EffectLods)
            level.Active = false;
    }

    protected override void BeforePlay()
    {
        float distance = Camera.Main is { } camera ? Vector3.Distance(camera.Transform.Position, Transform.Position) : 0;
        int level = Array.FindIndex(LodDistance, reach => reach > distance);
        _ActiveLod = EffectLods[level < 0 ? ^1 : Math.Min(level, EffectLods.Count - 1)];
        _ActiveLod.Active = true;
        _Systems.Clear();
        _ActiveLod.FindAll(_Systems, Scope.Descendants);
    }

    protected override IEnumerator PlayFiber()
    {
        _Systems.ForEach(static system => system.Play());
        yield return Wait.While(() => _Systems.Exists(static system => system.HasLife));
    }

    protected override void OnFixedStep()
    {
        float step = Clock.FixedDeltaTime;
        _Timer += step;
        if (_InheriteVelocity is not null)
            _CoreParticleSystem.Shape.Position += Transform.InverseTransformDirection(_InheriteVelocity.Velocity) * step;
        if (_Timer <= _MazzleMoveTime)
            _CoreParticleSystem.Shape.Position += _MazzleOffset * (step / _MazzleMoveTime);
    }

    protected override void AfterPlay()
    {
        _ActiveLod?.Active = false;
        _Timer = 0;
        _CoreParticleSystem.Shape.Position = Vector3.Zero;
    }
}
