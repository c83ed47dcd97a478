/*
 * Shows the launch of mortar rockets for one weapon. The signal handler only queues matching
 * launches, and the next update plays them, when the muzzle poses are read. Each throw starts two
 * effects: one moves a pivot out of the muzzle during the launch delay, and the other, the rocket
 * itself, is attached to that pivot.
 */
using Quill.Protocol;
using Quill.Rendering.Effects;
using Zeph.Core;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Presentation.VFX;
using Zeph.Weapons;

namespace Zeph.Presentation.Mounts;

/// <summary>Throws a rocket out of its cell, up to the place where its motor lights and the projectile takes over.</summary>
public sealed class MortarRocketShootView : ViewPart
{
    public required string _MortarStartVfxName, _ProjectileVfxName;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;

    /// <summary>This frame's rockets; they are thrown once everything has moved.</summary>
    readonly Queue<SpawnRocketProjectileSignal> _Rockets = new();

    uint _WeaponGameId;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _WeaponGameId = world.Get<GameEntityId>(entity).Id;
        _SignalBus.Subscribe<SpawnRocketProjectileSignal>(OnSpawnRocketProjectile, this);
    }

    public override void UpdateView(World world, Entity entity)
    {
        while (_Rockets.TryDequeue(out var rocket))
            ThrowRocket(rocket);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        base.CleanUpView(world, entity);
        _Rockets.Clear();
    }

    void OnSpawnRocketProjectile(SpawnRocketProjectileSignal signal)
    {
        // Signals of other weapons arrive here too. A delay of zero leaves no time for a throw,
        // and would also break the division that sets the animation speed.
        if (signal.ProjectileId.GetWeaponId() == _WeaponGameId && signal.LaunchType == RocketLaunchType.Mortar && signal.Delay > 0)
            _Rockets.Enqueue(signal);
    }

    void ThrowRocket(SpawnRocketProjectileSignal signal)
    {
        var muzzles = World.Buffer<ShootPivotElement>(Owner);
        // Muzzle numbers start at 1. A number of 0 becomes -1, which as a uint is larger than any
        // count, so the one comparison below rejects both ends.
        int muzzle = signal.ProjectileId.GetNumberOfMuzzle() - 1;
        // A wreck's launcher keeps its id, which the launcher of the respawned ship has too.
        if ((uint)muzzle >= muzzles.Count || !World.Has<GameEntityId>(World.CarrierOf(Owner)))
            return;

        var pose = World.Get<WorldMatrix>(muzzles[muzzle].Entity);
        var start = _VisualEffectService.GetEffect<MortarRocketStartAnimationEffect>(_MortarStartVfxName);
        start.Transform.SetPose(pose.Position, pose.Rotation);
        start.Transform.LocalScale = new Vector3(1, 1, World.Get<RocketLaunchData>(Owner).MortarStartMaxPosition);
        // Speed times lifetime is 1 for any delay: a delay of 0.5 seconds plays at speed 2 for 0.5
        // seconds, so the throw ends when the delay does.
        start.MainAnimator.Speed = 1 / signal.Delay;
        start.LifeTime = signal.Delay;
        start.Play();

        var rocket = _VisualEffectService.GetEffect<AttacherEffect>(_ProjectileVfxName);
        rocket.Controller.SetTarget(start.AttachPivot, setParent: false, ignoreRotation: false);
        rocket.Play();
    }
}
