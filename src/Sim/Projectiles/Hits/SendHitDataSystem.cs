/*
 * Turns resolved local hits into reliable HitMessages. OnUpdate takes each hit whose
 * SendHitDataTag is still enabled, switches the tag off, and asks ShootService by projectile id
 * whether to go on. Report then packs the hit, its victims and any detonated sector into the
 * message data.
 */
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Zeph.Net.Shooting;
using Zeph.Online.Rooms;

namespace Zeph.Projectiles.Hits;

/// <summary>Tells the room what this client's projectiles have hit, once for each. A hit that hurt nobody needs no message.</summary>
public sealed class SendHitDataSystem : EntitySystem
{
    static readonly Query _Unreported = Query.All<HitData, HitGameIdsData, HitDamageData, SendHitDataTag, LocalTag>();

    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly SphereDistributionConfig _SphereDistributionConfig = null!;
    [Dependency] readonly ShootService _ShootService = null!;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each(_Unreported))
        {
            // Switched off before the checks, so a hit that they reject is not tried again on the
            // next update.
            World.Disable<SendHitDataTag>(entity);
            var hit = World.Get<HitData>(entity);
            // A relative hit is sent as an offset from its target, so it is dropped when the
            // target has no WorldMatrix.
            if (World.Has<RelativeHit>(entity) && !World.Has<WorldMatrix>(hit.Target))
                continue;

            uint projectileId = World.Get<HitGameIdsData>(entity).ProjectileId;
            // SetHitSent stands first so that it also runs for a hit without damage; swapped, such
            // a hit would never reach it.
            if (_ShootService.SetHitSent(projectileId) && !World.Buffer<HitDamageData>(entity).IsEmpty)
                _MessageSender.SendMessage(new HitMessage { Data = Report(entity, hit, projectileId) }, reliable: true);
        }
    }

    HitMessageData Report(Entity entity, in HitData hit, uint projectileId)
    {
        var damages = World.Buffer<HitDamageData>(entity);
        List<HitDamage> victims = new(damages.Count);
        foreach (var damage in damages)
        {
            // Victims past MaxVictims are left out, in buffer order.
            if (victims.Count < HitMessageData.MaxVictims)
                victims.Add(new HitDamage { VictimId = damage.TargetId, DamageAmount = damage.DamageAmount });
        }

        // The offset keeps world axes: a hit at (103, 2, 50) on a target at (100, 0, 50) is sent
        // as (3, 2, 0).
        bool isRelative = World.Has<RelativeHit>(entity);
        bool detonates = World.TryGet(entity, out AmmoDetonationHitData detonation);
        return new HitMessageData
        {
            Position = isRelative ? hit.HitPosition - World.PositionOf(hit.Target) : hit.HitPosition,
            HitNormalCompressed = hit.HitNormal.EncodeNormalizedVector(_SphereDistributionConfig),
            ShootTimestamp = hit.ShootTimestamp,
            HitTimestamp = hit.HitTimestamp,
            ProjectileId = projectileId,
            HitPhysicsCategoryCompressed = PhysicsCategoryConfig.Comperpess(hit.HitPhysicsCategory),
            HitDamages = victims,
            RelativeHit = isRelative,
            DetonatedSector = detonates ? (byte)detonation.DetonatedSector : HitMessageData.NoDetonation,
            IsRicochet = World.Has<RicochetData>(entity),
        };
    }
}
