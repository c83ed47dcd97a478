/*
 * Turns shot intentions into projectiles through queued changes. OnUpdate filters the intentions,
 * works out the lag and calls Spawn, which instantiates the prefab and fills it through SetTimes,
 * SetWarhead and SetExposure. With VirtualTwins on, a local shot goes through Spawn a second time
 * with a larger lag, and MakeVirtual strips that copy of its collision parts. The lag stored here
 * is flown off later, when SetTargetProjectileTimestampSystem adds it to the target time.
 */
using Vantor.Bodies;

namespace Zeph.Projectiles.Flight;

/// <summary>Makes the projectile of each shot whose time has come. It catches up with that time in its first frame.</summary>
public sealed class ProjectileSpawnSystem : EntitySystem
{
    /// <summary>Seconds for which a projectile that was detected stays seen.</summary>
    const float DetectionSeconds = 2;

    /// <summary>
    /// The share of its weapon's least range within which a torpedo is harmless. That range is measured to the middle of the target and
    /// before the shot; the torpedo strikes her bow, and by then both ships have sailed on.
    /// </summary>
    const float ArmingShare = 0.25f;

    /// <summary>Whether the shots of this client get a twin; see <see cref="ProjectileSettings"/>.</summary>
    public bool VirtualTwins { get; set; }

    /// <summary>
    /// Comparing with true makes a missing settings asset count as off.
    /// </summary>
    protected override void OnCreate() => VirtualTwins = Resources.Load<ProjectileSettings>(ProjectileSettings.Path)?.VirtualTwins == true;

    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var intention in World.Each<ShootIntentionData, SpawnProjectileTag, ShootHappendTag>())
        {
            ref readonly var shot = ref World.Get<ShootIntentionData>(intention);
            // Spawn reads the shooter's TeamData without a check, so a shot whose source has none
            // must be skipped here.
            if (!World.TryGet(shot.ProjectilePrefab, out ProjectileTimings timings) || !World.Has<TeamData>(shot.SourceEntity))
                continue;

            int lag = Maths.TicksBetween(shot.ShootTimestamp, now);
            // A lag of exactly MaxTicksPerFrame still passes; a longer one could not be caught up
            // in one frame. The second test drops a shot whose life is already over: a lag of 1500
            // with a LifeTime of 1 gives 1.5 > 1.
            if (lag > AddSimulationStepSystem.MaxTicksPerFrame || lag.TicksToSeconds() > shot.LifeTime)
            {
                Log.Warning($"The projectile {shot.ProjectileId} is dropped: it was fired {lag} ms ago.");
                continue;
            }

            // VirtualProjectile keeps its default value when no twin is made.
            var pair = new ProjectilePairData { RealProjectile = Spawn(shot, lag, now) };
            if (VirtualTwins && shot.IsLocal)
            {
                // The offset is added as if it were lag, which puts the twin ahead: with a lag of
                // 80 and an offset of 0.1 seconds it has 180 ticks to make up.
                pair.VirtualProjectile = Spawn(shot, lag + timings.VirtualOffset.SecondsToTicks(), now);
                MakeVirtual(pair.VirtualProjectile);
                Later.Add(pair.VirtualProjectile, pair);
            }
            Later.Add<RealTag>(pair.RealProjectile);
            Later.Add(pair.RealProjectile, pair);
        }
    }

    Entity Spawn(in ShootIntentionData shot, int lag, int now)
    {
        var projectile = Later.Instantiate(shot.ProjectilePrefab);
        Later.Place(projectile, shot.SourcePosition, shot.Directional);
        // Holds only the direction until Launch multiplies it by the speed.
        Later.Set(projectile, new VelocityData { Velocity = shot.Directional.Forward() });
        Later.Set(projectile, new ShootAttachedData { AttachedData = shot.AttachedData });
        Later.Set(projectile, new SourceData { Source = shot.SourceEntity, WeaponSource = shot.WeaponEntity });
        Later.Set(projectile, World.Get<TeamData>(shot.SourceEntity));
        Later.Set(projectile, new GameEntityId { Id = shot.ProjectileId });
        if (shot.IsLocal)
            Later.Add<LocalTag>(projectile);
        else
            Later.Add<RemoteTag>(projectile);
        if (shot.IsFakeShot)
            Later.Add<FakeTag>(projectile);
        if (shot.CanUnderwaterFire)
            Later.Remove<ProjectileWaterCollisionTag>(projectile);

        SetTimes(projectile, shot, lag, now);
        SetWarhead(projectile, shot);
        SetExposure(projectile, shot);
        return projectile;
    }

    /// <summary>
    /// The clock starts at the shot, not at the present, and the lag bridges the gap. For a shot at
    /// 5000 seen at 5080 the lag is 80, so in a frame of 16 ticks the target becomes 5000 + 80 + 16
    /// = 5096.
    /// </summary>
    void SetTimes(Entity projectile, in ShootIntentionData shot, int lag, int now)
    {
        Later.Set(projectile, new ProjectileShootTimestamp { ShootTimestamp = shot.ShootTimestamp });
        Later.Set(projectile, new CurrentTimestampData { Timestamp = shot.ShootTimestamp });
        Later.Set(projectile, new TargetTimestampData { Timestamp = now });
        Later.Set(projectile, new CompensateProjectileLagData { CompensateTickValue = lag });
        Later.Set(projectile, new ProjectileDelayMovementData { DelayTicks = shot.DelayMovementTicks });
        // The time already flown counts against the life: 10 seconds with a lag of 80 leave 9.92.
        Later.Set(projectile, new LifeTimeData { LifeTime = shot.LifeTime - lag.TicksToSeconds() });
    }

    void SetWarhead(Entity projectile, in ShootIntentionData shot)
    {
        Later.Set(projectile, new DamageData { Damage = shot.Damage });
        Later.Set(projectile, new PenetrationChanceData { Chance = shot.PenetrationChance });
        // A least range of 400 becomes 100 here.
        Later.Set(projectile, new BlockMinRangeData { MinRange = ArmingShare * shot.MinRange });
        Later.Set(projectile, new ProjectileSplashDetectionData
        {
            SplashDetectionRadius = shot.SplashDetectionRadius,
            SplashType = shot.SplashDetectionHitType,
        });
        if (World.TryGet(shot.SourceEntity, out OutgoingDamageMultiplierData strength))
            Later.Set(projectile, strength);
        // The detection radius doubles as the radius of full splash damage; a shot with no splash
        // radius gets no SplashData.
        if (shot.SplashRadius > 0)
            Later.Add(projectile, new SplashData { SplashMinRadius = shot.SplashDetectionRadius, SplashMaxRadius = shot.SplashRadius });

        if (World.TryGet(shot.WeaponEntity, out AmmoDetonationSourceData detonation))
            Later.Set(projectile, detonation);
        // Each effect of the weapon is appended to the projectile, so the hit need not depend on
        // the weapon for them.
        if (World.TryGetBuffer<StatusEffectSourceData>(shot.WeaponEntity, out var effects))
            foreach (var effect in effects)
                Later.Append(projectile, effect);
    }

    /// <summary>How the enemy can see the projectile and shoot it down.</summary>
    void SetExposure(Entity projectile, in ShootIntentionData shot)
    {
        if (shot.HasHealth)
        {
            float health = shot.MaxHealth;
            Later.Set(projectile, new HealthData { RawHealth = health, HealthApproved = health, MaxHealth = health });
        }
        // A prefab without DetectableTag gets neither focus nor detection data from the shot,
        // though its health has been set above.
        if (!World.Has<DetectableTag>(shot.ProjectilePrefab))
            return;

        Later.Set(projectile, new FocusData { FocusLayer = shot.FocusLayer, FocusTargetType = shot.FocusTargetType });
        // The current and buffed distances start out equal to the unbuffed ones.
        Later.Set(projectile, new DetectionData
        {
            CurrentDetectionDistance = shot.BaseDetectionDistance,
            BaseDetectionDistance = shot.BaseDetectionDistance,
            BuffedBaseDetectionDistance = shot.BaseDetectionDistance,
            MaxDetectionDistance = shot.MaxDetectionDistance,
            BuffedMaxDetectionDistance = shot.MaxDetectionDistance,
            DetectionMult = shot.DetectionMult,
            DetectionTime = DetectionSeconds,
            UnderwaterDistanceMult = 1,
        });
    }

    /// <summary>
    /// VirtualTag also keeps the twin out of ProjectileEndLifeTimeSystem, so only the real shell
    /// bursts there.
    /// </summary>
    void MakeVirtual(Entity twin)
    {
        Later.Add<VirtualTag>(twin);
        Later.Remove<BodyCollider>(twin);
        Later.Remove<PhysicsCollisionData>(twin);
    }
}
