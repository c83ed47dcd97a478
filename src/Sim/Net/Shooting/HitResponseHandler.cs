using Quill.EcsView;
using Quill.Messaging;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Zeph.Online.Rooms;
using Zeph.Projectiles.Flight;

namespace Zeph.Net.Shooting;

/// <summary>Plays a hit that another client has reported, and brings this client's copy of the projectile to the same end.</summary>
public sealed class HitResponseHandler : MessageHandler<HitMessageResponse>
{
    static readonly Query _Hitable = Query.All<GameEntityId, HitableTag, TransformData>();
    static readonly Query _Projectiles = Query.All<GameEntityId, ProjectileTag>().None<RicochetTag>();

    [Dependency] readonly SphereDistributionConfig _SphereDistributionConfig = null!;

    // Null at first: messages arrive while the battle is still loading.
    [Dependency] readonly World? _World;
    [Dependency] readonly TimeSynchronizationService? _TimeSynchronizationService;
    [Dependency] readonly ShootService? _ShootService;
    [Dependency] readonly ProjectileHistoryService? _ProjectileHistoryService;

    World World => _World!;

    public override void MessageReceived(HitMessageResponse message, MessageHeader header)
    {
        var data = message.Data;
        if (_World is not { IsDisposed: false } || _ShootService?.IsHitHandled(data.ProjectileId) != false || data.HitDamages is [])
            return;

        var author = World.FindAmong(_Hitable, data.ProjectileId.GetPawnId());
        if (author.IsNull)
            return;

        if (data.HitDamages is not null && ((Vector3)data.Position).IsWithinReason()
            && data.HitNormalCompressed < _SphereDistributionConfig.GlobalPointArray.Count)
            Play(data, author);
        else
            Log.Warning($"The hit of projectile {data.ProjectileId} is dropped: it cannot be read.");
    }

    void Play(HitMessageData data, Entity author)
    {
        var target = data.RelativeHit ? World.FindAmong(_Hitable, data.HitDamages[0].VictimId) : Entity.Null;

        // A target that has just sunk here no longer gives the position of the hit. The projectile will hit the wreck on its own.
        if (data.RelativeHit && target.IsNull)
            return;

        World.TryGet(target, out TransformData pose);
        var position = pose.Position + data.Position;
        var hit = CreateHit(data, author, target, position);
        var projectile = World.FindAmong(_Projectiles, data.ProjectileId);

        if (Maths.TicksBetween(_TimeSynchronizationService!.CurrentServerTimestamp, data.HitTimestamp) <= 0)
        {
            EndAtOnce(projectile, data.ProjectileId, position);
            return;
        }

        World.Add(hit, new ScheduledHitData { HitTimestamp = data.HitTimestamp });
        if (!target.IsNull)
            World.Add(hit, new RelativeProjectileData { StartRotation = pose.Rotation, Offset = data.Position, BaseEntity = target });
        if (projectile.IsNull)
        {
            ShowIfUnseen(data.ProjectileId, position);
            return;
        }

        World.Add(hit, new ProjectilePairData { RealProjectile = projectile });
        World.Add(projectile, new ProjectileTarget { HitEntity = hit });
    }

    Entity CreateHit(HitMessageData data, Entity author, Entity target, Vector3 position)
    {
        var hit = World.Create(new HitData
        {
            Target = target,
            HitPosition = position,
            HitNormal = data.HitNormalCompressed.DecodeNormalizedVector(_SphereDistributionConfig),
            HitPhysicsCategory = PhysicsCategoryConfig.DeComperpess(data.HitPhysicsCategoryCompressed),
            HitTimestamp = data.HitTimestamp,
            ShootTimestamp = data.ShootTimestamp,
        });
        World.Add(hit, new SourceData { Source = author });
        World.Add(hit, new HitGameIdsData { ProjectileId = data.ProjectileId });
        World.Add<RemoteTag>(hit);
        if (data.DetonatedSector != HitMessageData.NoDetonation)
            World.Add(hit, new AmmoDetonationHitData { DetonatedSector = data.DetonatedSector });
        if (data.IsRicochet)
            World.Add<RicochetTag>(hit);

        var damages = World.AddBuffer<HitDamageData>(hit);
        for (int index = 0; index < data.HitDamages.Count; index++)
        {
            var damage = data.HitDamages[index];
            var victim = World.FindAmong(_Hitable, damage.VictimId);
            if (victim.IsNull || !float.IsFinite(damage.DamageAmount) || damage.DamageAmount < 0)
                continue;

            bool isAlly = World.TeamOf(victim) == World.TeamOf(author);
            damages.Add(new()
            {
                DamageAmount = damage.DamageAmount,
                TargetId = damage.VictimId,
                Target = victim,
                isFriendDamage = isAlly,

                // The shell has glanced off the first victim, or has blown up her magazine. The others were only nearby.
                isRicochet = index == 0 && data.IsRicochet,
                isCrit = index == 0 && data.DetonatedSector != HitMessageData.NoDetonation,
            });
        }
        return hit;
    }

    void EndAtOnce(Entity projectile, uint projectileId, Vector3 end)
    {
        if (!projectile.IsNull)
        {
            World.Add<RemoveTag>(projectile);
            World.Add(projectile, new ProjectileDestroyTransformData { Position = end });
            return;
        }

        var waiting = _ShootService!.FindComing(projectileId);
        if (waiting.IsNull)
        {
            ShowIfUnseen(projectileId, end);
            return;
        }

        var shot = World.Get<ShootIntentionData>(waiting);
        World.Remove<SpawnProjectileTag>(waiting);
        CreateFakeProjectileForView(shot.ProjectilePrefab, shot.SourcePosition, shot.Directional, end);
    }

    /// <summary>Shows a projectile that was never seen, because the report of its hit has overtaken that of the shot.</summary>
    void ShowIfUnseen(uint projectileId, Vector3 end)
    {
        if (_ProjectileHistoryService!.IsProjectileRecentlySpawned(projectileId))
            return;

        var muzzle = World.MuzzleOf(projectileId);
        if (World.TryGet(World.OwnerOf(muzzle), out FiredProjectileData fired) && World.TryGet(muzzle, out WorldMatrix pose))
            CreateFakeProjectileForView(fired.ProjectileEntity, pose.Position, pose.Rotation, end);
    }

    /// <summary>The projectile lives for one frame, in which it gets its view; the view flies on from the muzzle to the hit.</summary>
    void CreateFakeProjectileForView(Entity template, Vector3 position, Quaternion rotation, Vector3 end)
    {
        var projectile = World.Instantiate(template);
        World.Add<FakeTag>(projectile);
        World.Add<RealTag>(projectile);
        World.Add<OnlyViewTag>(projectile);
        World.Add<RemoveTag>(projectile);
        World.Remove<ShootAttachedData>(projectile);
        World.Get<TransformData>(projectile) = new(position, rotation, Scale: 0);
        World.Get<ProjectileSpawnTransformData>(projectile) = new() { Position = position, Rotation = rotation };
        World.Add(projectile, new ProjectileDestroyTransformData { Position = end });
        World.Get<View>(projectile).ViewId = World.Get<ManualView>(projectile).ViewId;
        World.Disable<ManualView>(projectile);
    }
}
