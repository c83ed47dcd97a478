/*
 * Each ready projectile hit that carries damage claims its projectile at the ShootService, and
 * only the first claim goes on. Every record that counts is then announced by signal and
 * statistics, and Deal queues it as InputDamage on the target, where HandleInputDamageSystem takes
 * it up.
 */
using Quill.Protocol;
using Quill.Signals;
using Zeph.Net.Shooting;
using Zeph.Signals;

namespace Zeph.Lifecycle.Hits;

/// <summary>Turns hits into pending damage, once for each projectile however many copies of it hit.</summary>
public sealed class CreateInputDamageFromHitSystem : EntitySystem
{
    static readonly Query _Hits = ReadyHits.OfProjectiles.And<HitDamageData>();

    [Dependency] readonly ShootService _ShootService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IDamageStatistics? _Statistics;
    [Dependency] readonly IHitFeedback? _Feedback;

    protected override void OnUpdate()
    {
        foreach (var hit in World.Each(_Hits))
        {
            uint projectileId = World.Get<HitGameIdsData>(hit).ProjectileId;
            var damages = World.Buffer<HitDamageData>(hit);
            // The empty test comes first, so that a copy that hurts nothing does not use up the
            // claim of one that does.
            if (damages.IsEmpty || !_ShootService.SetHitHandled(projectileId))
                continue;

            foreach (var damage in damages)
            {
                // One hit may hurt several targets, so a record that does not count is skipped
                // without ending the loop.
                if (damage.isFriendDamage || damage.isRicochet || !World.Has<InputDamage>(damage.Target))
                    continue;

                _SignalBus.FireSignal(new DamageSignal(projectileId, damage.TargetId, damage.isCrit));
                _Statistics?.AddHit(damage.TargetId, projectileId);
                // A fake projectile only shows a hit that the room has already counted.
                if (World.Has<FakeTag>(hit))
                    break;

                Deal(hit, projectileId, damage);
            }
        }
    }

    void Deal(Entity hit, uint projectileId, in HitDamageData damage)
    {
        if (damage.isCrit)
            _Statistics?.AddCrit(projectileId.GetShortPlayerId());
        // Feedback gets the share of full health, 0.25 for 50 damage against 200, hence the guard
        // against dividing by zero.
        if (World.TryGet(damage.Target, out HealthData health) && health.MaxHealth > 0)
            _Feedback?.AddHit(damage.TargetId, damage.DamageAmount / health.MaxHealth);

        var data = World.Get<HitData>(hit);
        // The timestamp decides later whether the room has counted this hit, and IsLocal whether
        // the change is kept until it has.
        World.Buffer<InputDamage>(damage.Target).Add(new InputDamage
        {
            DamageSourceId = projectileId,
            DamageAmount = damage.DamageAmount,
            HitPosition = data.HitPosition,
            HitTimestamp = data.HitTimestamp,
            IsLocal = World.Has<LocalTag>(hit),
            IsCrit = damage.isCrit,
        });
    }
}
