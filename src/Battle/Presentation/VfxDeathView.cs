/*
 * Starts a blast and its sound when the death signal of its own entity arrives and the pawn counts
 * as killed. OnDead takes an effect by name, sets its scale, target and start velocity, and only
 * then plays it. The effect is held in _Effect until it completes or CleanUpView lets go of it,
 * whichever comes first.
 */
using Quill.Rendering.Effects;
using Zeph.Air;
using Zeph.Audio;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Presentation.VFX;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation;

/// <summary>Blows a pawn up when it is killed; one that is only taken out of the battle, or has sunk long ago, goes quietly.</summary>
public sealed class VfxDeathView : ViewPart
{
    public string VFXName = EffectNames.ShipDestroy, SFXName = "heavy_rocket_explosion";
    public string UnderwaterVFXName = DrivenEffects.UnderwaterExplosion;
    public Transform? _OverrideTransform;
    public bool _IgnoreRotation;
    public float _Scale = 1;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly AudioService _AudioEffectService = null!;

    AttachedParticleEffect? _Effect;

    /// <summary>
    /// The kamikaze tag counts as a kill whatever the health. Without it, the pawn needs health
    /// data at or below 0, so one that has no such data is not taken as killed.
    /// </summary>
    public static bool WasKilled(World world, Entity pawn) =>
        world.Has<KamikazeTag>(pawn) || (world.TryGet(pawn, out HealthData health) && health.HealthApproved <= 0);

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _SignalBus.Subscribe<DeadSignal>(OnDead, this);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        // The blast must play on: a drone is removed in the frame after it.
        _Effect?.OnComplete -= ClearEffect;
        _Effect?.Controller.ClearTarget();
        _Effect = null;
        base.CleanUpView(world, entity);
    }

    void OnDead(DeadSignal signal)
    {
        if (signal.Entity != Owner || !World.LeavesWreck(Owner) || !WasKilled(World, Owner))
            return;

        bool isUnder = Transform.Position.Y < ShipDiveData.UnderWaterLevel;
        _Effect = _VisualEffectService.GetEffect<AttachedParticleEffect>(isUnder ? UnderwaterVFXName : VFXName);
        // Under water the scale doubles, so a _Scale of 1.5 gives 3, and the target's rotation is
        // ignored even if _IgnoreRotation is false.
        _Effect.Transform.LocalScale = new Vector3(isUnder ? 2 * _Scale : _Scale);
        _Effect.Controller.SetTarget(_OverrideTransform ?? Transform, setParent: false, _IgnoreRotation || isUnder);
        _Effect.Object.Get<AttachOceanTransform>()?.Init();
        // Must precede Play, because InheriteVelocity derives its speed in each frame from this
        // start value.
        InheriteVelocity.SetStartVelocity(_Effect, World.VelocityOf(Owner));
        _Effect.OnComplete += ClearEffect;
        _Effect.Play();
        _AudioEffectService.PlaySound3D(SFXName, forceSingle: false, rise: false, Transform);
    }

    void ClearEffect(VisualEffect effect) => _Effect = null;
}
