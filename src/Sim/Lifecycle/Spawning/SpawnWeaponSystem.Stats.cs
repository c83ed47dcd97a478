/*
 * Fills a weapon or launcher entity from its stats. InitWeapon handles weapons, passing one set of
 * buffed stats through firing, projectile, joints and targeting, with dispersion for turrets only.
 * InitPawnLauncher handles launchers, whose magazine and upgrades come from the units that they
 * launch. Some steps also write to the pawn: its damage multiplier, and the combined target masks
 * of its weapons.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Referee.Pawns;
using Quill.Stats;
using Zeph.Contexts;
using Zeph.Core.Lookup;
using Zeph.Items.Stats;
using Zeph.Net.Movement;

namespace Zeph.Lifecycle.Spawning;

public sealed partial class SpawnWeaponSystem
{
    /// <summary>Degrees: in the port, turrets that could turn nearly all round keep to a narrow arc.</summary>
    const float AllRoundRange = 300, PortRange = 120;

    [Dependency] readonly WeaponConfigs? _WeaponConfigs;
    [Dependency] readonly VehicleConfigs? _VehicleConfigs;
    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;

    void InitWeapon(Entity item, SocketSpawnData socket, SpawnWeaponIntention request, float rotationRange)
    {
        // Added under the base type, so that code can find it as NetworkController whatever the
        // concrete controller is.
        if (_Network is not null)
            World.Add<NetworkController>(item, _Network.GetWeaponNetwork(socket.GameId, request.PawnGameId));

        // Buffs are matched by the weapon's own game id, so two equal guns on one ship can have
        // different stats.
        var buffs = _WeaponConfigs?.Weapons.Find(weapon => weapon.GameId == socket.GameId)?.Buffs;
        var stats = GetStats(socket.ItemId, socket.MergeTier, buffs);
        InitFiring(item, stats);
        InitProjectile(item, stats, request);
        InitJoints(item, stats, rotationRange);
        InitTargeting(item, stats, request.PawnEntity);
        if (World.Has<TurretTag>(item))
            InitDispersion(item, stats);
    }

    void InitFiring(Entity item, StatsController stats)
    {
        // Kept in a local because the fake shots below divide its ShootCooldownTime.
        var recharging = RechargingOf(stats);
        World.Get<RechargingData>(item) = recharging;

        // The real shot counts as one, and negative stats count as zero: a FakeShotCount of 2
        // gives 3, while 0 or -1 gives 1.
        int shotsARound = Math.Max(stats.GetStatValue<int>(WeaponStatId.FakeShotCount), 0) + 1;
        if (shotsARound > 1)
        {
            // The shots of a round share its cooldown evenly: 1.5 seconds and 3 shots give 0.5
            // seconds between them.
            World.Add(item, new FakeShotRechargingData
            {
                FakeShotCooldownTime = recharging.ShootCooldownTime / shotsARound,
                ShotsARound = shotsARound,
            });
        }

        // The magazine counts single shots, fake ones included: a MagasinSize of 10 with 3 shots a
        // round is stored as 30.
        World.Get<WeaponMagasinData>(item).MagasinSize = stats.GetStatValue<int>(WeaponStatId.MagasinSize) * shotsARound;

        World.Get<VisibilityShotFeeData>(item).Value = stats.GetStatValue<float>(WeaponStatId.VisibilityShotFee);
        World.Get<ShootDelayData>(item).MaxDelay = stats.GetStatValue<float>(WeaponStatId.MaxShootDelay);
        if (stats.GetStatValue<bool>(WeaponStatId.Volley))
            World.Add<WeaponVolleyTag>(item);
        if (stats.GetStatValue<bool>(WeaponStatId.IsAutoFire))
            World.Add<AutoFireWeaponTag>(item);
    }

    void InitProjectile(Entity item, StatsController stats, SpawnWeaponIntention request)
    {
        // Kamikaze launchers skip the projectile values, but status effects and detonation chance
        // below still apply to them.
        if (!World.Has<KamikazeLauncherTag>(item))
        {
            ref var fired = ref World.Get<FiredProjectileData>(item);
            fired.Damage = stats.GetStatValue<float>(WeaponStatId.ProjectileDamage);
            fired.SplashRadius = stats.GetStatValue<float>(WeaponStatId.DamageSplashRadius);
            fired.DetectionRadius = stats.GetStatValue<float>(WeaponStatId.DetectionRadius);
            fired.DetectionHitType = stats.GetStatValue<RadiusDetectionHitType>(WeaponStatId.DetectionHitType);
            fired.PenetrationChance = stats.GetStatValue<float>(WeaponStatId.PenetrationChance);
        }

        // All tiers of a unit carry the same weapons. Hits take their strength from the pawn that fired.
        if (VehicleInfo(request.PawnGameId)?.DamageMultiplier is > 0 and var strength)
            World.Get<OutgoingDamageMultiplierData>(request.PawnEntity) = new() { DefaultMultiplier = strength, Multiplier = strength };

        // A weapon with the effect None gets no entry, so its buffer is not filled with empty
        // effects.
        if (stats.GetStatValue<StatusEffectType>(WeaponStatId.StatusEffectType) is not StatusEffectType.None and var effect)
        {
            World.Buffer<StatusEffectSourceData>(item).Add(new StatusEffectSourceData
            {
                StatusEffectType = effect,
                SuccessChance = stats.GetStatValue<float>(WeaponStatId.StatusEffectChance),
                Duration = stats.GetStatValue<float>(WeaponStatId.StatusEffectDuration),
            });
        }
        World.Get<AmmoDetonationSourceData>(item).Chance = stats.GetStatValue<float>(WeaponStatId.AmmoDetonationChance);
    }

    void InitJoints(Entity item, StatsController stats, float rotationRange)
    {
        if (World.Has<ElevationData>(item))
        {
            ref var elevation = ref World.Get<ElevationData>(item);
            elevation.ElevationSpeed = stats.GetStatValue<float>(WeaponStatId.ElevationSpeed);
            // Turns the barrel root to the angle that the data already holds, so that model and
            // data agree from the start. A root without a transform is left alone.
            if (World.Has<TransformData>(elevation.ElevationRoot))
                World.Get<TransformData>(elevation.ElevationRoot).Rotation = Rotations.Euler(elevation.CurrentAngle, 0, 0);
        }

        if (World.Has<ShootSectorData>(item))
        {
            ref var sector = ref World.Get<ShootSectorData>(item);
            // Held between 0 and 180 degrees: a stat of 270 becomes 180, and -10 becomes 0.
            sector.MainRange = Maths.Clamp(stats.GetStatValue<float>(WeaponStatId.ShootingSectorRange), 0, 180);
            sector.AdditionalRange = Maths.Clamp(stats.GetStatValue<float>(WeaponStatId.AdditionalShootingSectorRange), 0, 180);
        }

        if (World.Has<RotationData>(item))
        {
            ref var rotation = ref World.Get<RotationData>(item);
            rotation.RotationSpeed = stats.GetStatValue<float>(WeaponStatId.RotationSpeed);
            // In the port a range of 360 becomes 120, while 200 is below the limit and stays 200.
            // In battle 360 stays 360, and 400 is cut to 360. Zero or a negative range keeps what
            // the template has.
            if (_GameContextInfoService.CurrentContext == GameContextType.Menu && rotationRange >= AllRoundRange)
                rotation.RotationRange = PortRange;
            else if (rotationRange > 0)
                rotation.RotationRange = MathF.Min(rotationRange, 360);
        }
    }

    void InitTargeting(Entity item, StatsController stats, Entity pawn)
    {
        World.Get<WeaponRangeData>(item) = new()
        {
            MinRange = stats.GetStatValue<float>(WeaponStatId.MinRange),
            MaxRange = stats.GetStatValue<float>(WeaponStatId.MaxRange),
        };
        if (stats.GetStatValue<bool>(WeaponStatId.IsAutoAim))
            World.Add<AutoAimWeaponTag>(item);
        // Only a positive lock time adds the component; the timeout starts at the full lock time.
        if (stats.GetStatValue<float>(WeaponStatId.TargetLockTime) is > 0 and var lockTime)
            World.Add(item, new WeaponTargetLockData { TargetLockTime = lockTime, TargetLockTimeout = lockTime });
        Mark<RocketLauncherTag, WeaponTargetSlowUnlockData>(item, item);

        var layers = stats.GetStatValue<FocusLayerType>(WeaponStatId.FocusTargetLayers);
        var types = stats.GetStatValue<FocusTargetType>(WeaponStatId.FocusTargetType);
        World.Get<FocusingData>(item) = new() { FocusingTargetLayers = layers, FocusingTargetType = types };

        // The pawn's masks are the union over its weapons. They have to be combined with |=, since
        // a plain assignment would leave only the targets of the last weapon.
        ref var general = ref World.Get<GeneralFocusingData>(pawn);
        general.FocusingTargetLayers |= layers;
        general.FocusingTargetType |= types;
    }

    void InitDispersion(Entity item, StatsController stats)
    {
        // Guns seldom fire hot. Upgrades raise only the accuracy of a hot gun, so that of a cold one has to follow.
        float widest = stats.GetStatValue<float>(WeaponStatId.MaxHorizontalDispersion);
        // The ratio of upgraded to raw maximum is applied to the minimum too. A raw maximum of 2
        // upgraded to 1.5 gives 0.75, so a minimum of 0.8 becomes 0.6. A maximum of 0 gives 1,
        // which avoids dividing 0 by 0.
        float narrowing = widest > 0 ? widest / stats.GetStatRawValue<float>(WeaponStatId.MaxHorizontalDispersion) : 1;
        World.Get<TurretDispersionData>(item) = new()
        {
            CoolingCoeff = stats.GetStatValue<float>(WeaponStatId.DispersionCoolingCoeff),
            MinHorizontalDispersion = narrowing * stats.GetStatValue<float>(WeaponStatId.MinHorizontalDispersion),
            MaxHorizontalDispersion = widest,
        };
        World.Get<ShootDispersionData>(item).ShootDispersionBufferIncrement =
            stats.GetStatValue<float>(WeaponStatId.ShootDispersionBufferIncrement);
        World.Get<RotationDispersionData>(item).TurnDispersionBufferIncrement =
            stats.GetStatValue<float>(WeaponStatId.TurnDispersionBufferIncrement);
    }

    void InitPawnLauncher(Entity item, SocketSpawnData socket, SpawnWeaponIntention request, int viewMaxCount, bool showDeck)
    {
        // A launcher has the id of its first squadron, and the upgrades of those that it launches.
        var squadron = _SquadronInfoService?.IsSquadron(socket.GameId) == true
            ? _SquadronInfoService.GetSquadronParticipants(socket.GameId)
            : [];
        // Uses SourceItemId, the unit, where InitWeapon uses ItemId. The first participant's buffs
        // stand for the whole squadron; with no participants there are none.
        var stats = GetStats(socket.SourceItemId, socket.MergeTier, squadron is [var first, ..] ? VehicleInfo(first)?.Buffs : null);
        // One load per known participant: a squadron of 4 gives 4. Without a squadron the
        // SquadronSize stat decides.
        World.Get<WeaponMagasinData>(item).MagasinSize =
            squadron.Count > 0 ? squadron.Count : stats.GetStatValue<int>(WeaponStatId.SquadronSize);
        World.Get<RechargingData>(item) = RechargingOf(stats);
        World.Disable<LaunchedPawnTag>(item);

        if (_Network is not null && World.Has<HelicopterLandingTag>(item))
            World.Add<NetworkController>(item, _Network.GetHelicopterLandingLauncherNetwork(socket.GameId, request.PawnGameId));
        // A launcher whose socket has no entry in the pawn's runway list gets no PreferredRunway.
        if (World.TryGetBuffer<PreferredRunwayElement>(request.PawnEntity, out var runways)
            && runways.ZephFirstOrDefault(entry => entry.SocketIndex == socket.SocketId) is (var runway, >= 0))
            World.Add(item, new PreferredRunway { RunwayEntity = runway.Value });
        if (showDeck)
            World.Add<ShowDeckStateData>(item);
        // A negative count means no limit and adds nothing, while 0 is a real limit. The count is
        // stored as a byte, so it has to be at most 255.
        if (viewMaxCount >= 0)
            World.Add(item, new ViewMaxCountData { MaxViewCount = (byte)viewMaxCount });
    }

    /// <summary>
    /// Null without configs or a matching entry; InitProjectile then leaves the pawn's damage
    /// multiplier as it is, and InitPawnLauncher uses no buffs.
    /// </summary>
    BaseVehicleInfo? VehicleInfo(uint gameId) => _VehicleConfigs?.Vehicles.Find(vehicle => vehicle.GameId == gameId);

    /// <summary>
    /// The stats are rates, but the component stores times, so both are converted. RechargeTime is
    /// not set here, unlike for abilities, which start with it at the full cooldown.
    /// </summary>
    static RechargingData RechargingOf(StatsController stats) => new()
    {
        RechargeCooldownTime = WeaponConfig.RateToTime(stats.GetStatValue<float>(WeaponStatId.RechargeRate)),
        ShootCooldownTime = WeaponConfig.RateToTime(stats.GetStatValue<float>(WeaponStatId.ShootRate)),
    };
}
