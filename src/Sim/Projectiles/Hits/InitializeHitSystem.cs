/*
 * Settles each new hit once and leaves the result on the hit entity. Resolve marks the hit as
 * taken, checks that the projectile is armed, and fills the damage buffer: Strike for the body
 * that was hit, Splash for those around it. Magazines are rolled in Strike for a direct hit and in
 * DetonateOne for any other. RecordShooter comes last and tags the hit as local or remote, which
 * decides whether it is reported.
 */
using Quill.Protocol;
using Vantor.Bodies;
using Zeph.Projectiles.Casting;
using Zeph.Weapons.Firing;

namespace Zeph.Projectiles.Hits;

/// <summary>Decides whom each new hit hurts and how much, whether it glances off or sets off a magazine, and who reports it.</summary>
public sealed class InitializeHitSystem : EntitySystem
{
    /// <summary>
    /// SourceData doubles as the mark of a settled hit, since Resolve adds it at once.
    /// </summary>
    static readonly Query _New = Query.All<HitData>().None<SourceData, RemoveTag>();

    readonly List<Overlap> _Near = [];

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each(_New))
        {
            var hit = World.Get<HitData>(entity);
            // A hit whose projectile or source lacks these components stays unmarked, so it is
            // looked at again on the next update.
            if (World.Has<ProjectilePairData>(hit.ProjectileEntity) && World.Has<TransformData>(hit.Source))
                Resolve(entity, hit);
        }
    }

    void Resolve(Entity entity, in HitData hit)
    {
        var projectile = hit.ProjectileEntity;
        var real = World.Get<ProjectilePairData>(projectile).RealProjectile;
        World.Add(entity, new SourceData { Source = hit.Source });
        var damages = World.AddBuffer<HitDamageData>(entity);
        // A hit that lies ahead of the server time is scheduled, yet its damage is worked out now.
        if (Maths.TicksBetween(World.Singleton<ServerTime>().ServerTimestamp, hit.HitTimestamp) > 0)
        {
            World.Add(entity, new ScheduledHitData { HitTimestamp = hit.HitTimestamp });
            World.Add(entity, new ProjectilePairData { RealProjectile = real });
        }

        bool isArmed = IsArmed(hit);
        // False for a hit on the water, whose target is null, and for a projectile that is not yet
        // armed.
        bool isDirect = isArmed && World.Has<HealthData>(hit.Target) && World.Has<GameEntityId>(hit.Target);
        bool isVirtual = World.Has<VirtualTag>(projectile);
        // A virtual projectile counts only when it strikes a victim directly; its other hits are
        // removed before they do damage.
        if (isVirtual && !isDirect)
        {
            World.Add<RemoveTag>(entity);
            return;
        }
        // Leaves the damage buffer empty and skips the shooter's record, so such a hit is not
        // marked for reporting.
        if (isDirect && World.Has<RicochetTag>(projectile))
            return;

        float damage = DamageOf(hit);
        // Strike comes before Splash, so the body that was hit is the first entry.
        if (isDirect)
            damages.Add(Strike(entity, hit, damage));
        // Splash gets the damage as it was before Strike, so a ricochet or a detonation on the
        // direct victim does not change what its neighbours take.
        if (isArmed && World.TryGet(projectile, out SplashData splash))
            Splash(hit, splash, damage, damages);
        // A direct hit has had its roll in Strike, and its splash victims get none.
        if (!isDirect)
            DetonateOne(entity, hit, damages);

        // Hands the decided hit to this client's own real projectile, which then flies straight to
        // it.
        if (isVirtual && World.Has<RealTag>(real) && !World.Has<RemoteTag>(real))
            World.Add(real, new ProjectileTarget { HitEntity = entity });
        if (!isVirtual && World.TryGetBuffer<StatusEffectSourceData>(projectile, out var effects) && !effects.IsEmpty)
            World.AddBuffer<StatusEffectSourceData>(entity).AddRange(effects.Span);
        RecordShooter(entity, projectile);
    }

    /// <summary>A torpedo is harmless near the ship that fired it, as long as that ship exists.</summary>
    bool IsArmed(in HitData hit)
    {
        // Measured from the projectile to its source, not from the point of the hit. With a
        // MinRange of 100 it is harmless at 60 and armed at exactly 100.
        if (hit.Source == hit.ProjectileEntity || !World.TryGet(hit.ProjectileEntity, out BlockMinRangeData safety))
            return true;

        var position = World.Get<TransformData>(hit.ProjectileEntity).Position;
        return Vector3.Distance(position, World.Get<TransformData>(hit.Source).Position) >= safety.MinRange;
    }

    float DamageOf(in HitData hit)
    {
        // Only marks set by the shooting player count, and the last of several wins. The mark is
        // that of the body that was hit, but it raises the splash damage as well.
        float mark = 1;
        byte player = World.Get<GameEntityId>(hit.ProjectileEntity).Id.GetShortPlayerId();
        if (World.TryGetBuffer<MarkedTargetByPlayer>(hit.Target, out var marks))
            foreach (var marked in marks)
                if (marked.ShortPlayerId == player)
                    mark = marked.DamageMultiplier;

        float shooter = World.TryGet(hit.Source, out OutgoingDamageMultiplierData outgoing) ? outgoing.Multiplier : 1;
        // A mark of 1.2, a shooter's multiplier of 1.5 and a damage of 100 give 180.
        return mark * (shooter * World.Get<DamageData>(hit.ProjectileEntity).Damage);
    }

    HitDamageData Strike(Entity entity, in HitData hit, float damage)
    {
        var pose = World.Get<TransformData>(hit.Target);
        World.Add<RelativeHit>(entity);
        // The offset is in world axes, so the rotation at this moment is stored with it; both are
        // needed to turn the point with the body later.
        World.Add(entity, new RelativeProjectileData
        {
            StartRotation = pose.Rotation,
            Offset = hit.HitPosition - pose.Position,
            BaseEntity = hit.Target,
        });

        var dealt = DamageTo(hit.Target, hit.ProjectileEntity, damage);
        // A friend's entry keeps its amount and its flag, but gets no ricochet and no magazine
        // roll.
        if (dealt.isFriendDamage)
            return dealt;

        // A ricochet takes all the direct damage away and rules out a detonation.
        if (Ricochet.Roll(World, hit) is { } ricochet)
        {
            World.Add(entity, ricochet);
            return dealt with { DamageAmount = 0, isRicochet = true };
        }

        TryDetonate(entity, hit, ref dealt);
        return dealt;
    }

    /// <summary>Rolls for the magazine of a victim, and adds the blast to the damage.</summary>
    /// <returns>Whether it blows up.</returns>
    bool TryDetonate(Entity entity, in HitData hit, ref HitDamageData dealt)
    {
        var victim = dealt.Target;
        if (RollDetonation(hit, victim) is not { } sector)
            return false;

        int now = World.Singleton<ServerTime>().ServerTimestamp;
        World.Add(entity, new AmmoDetonationHitData { DetonatedSector = sector });
        // Recorded at once, so a later hit in the same update already finds the sector spent.
        World.Buffer<DetonatedSectorData>(victim).Add(new DetonatedSectorData { Id = sector, DetonatedTimestamp = now });
        // DamagePercent works as a plain factor: 0.3 with a raw health of 5000 adds 1500.
        dealt.DamageAmount += World.Get<AmmoDetonationResistanceData>(victim).DamagePercent * World.Get<HealthData>(victim).RawHealth;
        dealt.isCrit = true;
        return true;
    }

    /// <summary>The sector whose magazine blows up, if one does. Each can blow up only once.</summary>
    int? RollDetonation(in HitData hit, Entity victim)
    {
        // No chance and full resistance are ruled out here, because a roll of 0 would pass the
        // comparison below.
        if (!World.TryGet(victim, out AmmoDetonationResistanceData armour)
            || !World.TryGet(hit.ProjectileEntity, out AmmoDetonationSourceData source)
            || source.Chance <= 0 || armour.ResistanceChance >= 1)
            return null;

        // The roll depends on the victim's id, not its place: clients list the victims of a burst in different orders.
        uint dice = unchecked(World.Get<GameEntityId>(hit.ProjectileEntity).Id + World.Get<GameEntityId>(victim).Id);
        float roll = ShotRoll.Of(hit.ShootTimestamp, dice);
        // A chance of 0.4 against a resistance of 0.25 leaves 0.3, and a roll up to and including
        // 0.3 sets the magazine off.
        if (source.Chance * (1 - armour.ResistanceChance) < roll)
            return null;

        int sector = World.GetAffectedSector(victim, hit.HitPosition);
        // No other sector is tried when the one nearest the hit is spent, even though the roll
        // succeeded.
        foreach (var spent in World.Buffer<DetonatedSectorData>(victim))
            if (spent.Id == sector)
                return null;
        return sector;
    }

    void Splash(in HitData hit, SplashData splash, float damage, Buffer<HitDamageData> damages)
    {
        World.Bodies.OverlapSphere(hit.HitPosition, splash.SplashMaxRadius, Blast.Filter, _Near);
        foreach (var (victim, _, distance) in _Near)
        {
            bool isDamageable = World.Has<HealthData>(victim) && World.Has<TeamData>(victim) && World.Has<GameEntityId>(victim);
            // The body that was hit already has its full damage from Strike and must not be listed
            // twice.
            if (!isDamageable || victim == hit.Target || victim == hit.ProjectileEntity)
                continue;

            float share = Blast.ShareAt(distance, splash.SplashMinRadius, splash.SplashMaxRadius);
            damages.Add(DamageTo(victim, hit.ProjectileEntity, damage * share));
        }
    }

    /// <summary>A burst blows up one magazine at most. Its ship moves to the front: the room takes the first victim for it.</summary>
    void DetonateOne(Entity entity, in HitData hit, Buffer<HitDamageData> damages)
    {
        for (int index = 0; index < damages.Count; index++)
        {
            ref var dealt = ref damages[index];
            // Friends, the dead and those outside the reach of the damage get no roll.
            bool isHurt = dealt is { isFriendDamage: false, DamageAmount: > 0 } && !World.Has<DeadTag>(dealt.Target);
            // TryDetonate changes the entry in the buffer through the reference, so the blast is
            // already in it when it moves to the front.
            if (!isHurt || !TryDetonate(entity, hit, ref dealt))
                continue;

            (damages[0], dealt) = (dealt, damages[0]);
            return;
        }
    }

    HitDamageData DamageTo(Entity victim, Entity projectile, float damage) => new()
    {
        DamageAmount = damage,
        TargetId = World.Get<GameEntityId>(victim).Id,
        Target = victim,
        isFriendDamage = World.IsOfSameTeam(projectile, victim),
    };

    /// <summary>Records whose hit it is. Only a real shot of this client is reported to the room.</summary>
    void RecordShooter(Entity entity, Entity projectile)
    {
        World.Add(entity, new HitGameIdsData { ProjectileId = World.Get<GameEntityId>(projectile).Id });
        World.Add(entity, World.Get<TeamData>(projectile));
        bool isFake = World.Has<FakeTag>(projectile);
        // Comes before the test for a remote shot, so fake hits carry the tag whoever fired.
        if (isFake)
            World.Add<FakeTag>(entity);
        if (!World.Has<LocalTag>(projectile))
        {
            World.Add<RemoteTag>(entity);
            return;
        }

        World.Add<LocalTag>(entity);
        if (!isFake)
            World.Add<SendHitDataTag>(entity);
    }
}
