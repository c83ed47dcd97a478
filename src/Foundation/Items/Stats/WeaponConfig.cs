/*
 * Holds the stats of one weapon as public fields, which, apart from Id, a Stat attribute ties to a
 * stat id and to a DefaultStat of the field's own type. nameof makes the id from the name of the
 * field, so the field has to be spelled like its constant in WeaponStatId, and a rename changes
 * the id. Two helpers interpret raw values: AmmunitionInfinity reads the sign of AmmunitionCount,
 * and RateToTime turns a rate into an interval.
 */
using Quill.Configs;
using Quill.Protocol;
using Quill.Stats;

namespace Zeph.Items.Stats;

/// <summary>The stats of a weapon. Rates are per second; a negative ammunition count means no limit.</summary>
public sealed class WeaponConfig : IConfig
{
    /// <summary>
    /// Carries no Stat attribute, unlike PawnConfig.Id, and WeaponStatId has no constant for it; it
    /// identifies the record through IConfig.
    /// </summary>
    public string Id = "";
    /// <summary>
    /// RateToTime turns such a rate into seconds: 4 gives 0.25, and 0.5 gives 2. A rate of 0 or
    /// less gives 0, as dividing by 0 would give infinity in float arithmetic.
    /// </summary>
    [Stat(nameof(RechargeRate), typeof(DefaultStat<float>))] public float RechargeRate;
    [Stat(nameof(ShootRate), typeof(DefaultStat<float>))] public float ShootRate;
    [Stat(nameof(MagasinSize), typeof(DefaultStat<int>))] public int MagasinSize;
    /// <summary>
    /// Check AmmunitionInfinity before counting down or comparing: -1 means no limit, whereas 0,
    /// the value of a field that was not set, is a limit of no shots.
    /// </summary>
    [Stat(nameof(AmmunitionCount), typeof(DefaultStat<int>))] public int AmmunitionCount;
    [Stat(nameof(Volley), typeof(DefaultStat<bool>))] public bool Volley;
    [Stat(nameof(IsAutoFire), typeof(DefaultStat<bool>))] public bool IsAutoFire;
    [Stat(nameof(IsAutoAim), typeof(DefaultStat<bool>))] public bool IsAutoAim;
    [Stat(nameof(MaxShootDelay), typeof(DefaultStat<float>))] public float MaxShootDelay;
    [Stat(nameof(MinRange), typeof(DefaultStat<float>))] public float MinRange;
    [Stat(nameof(MaxRange), typeof(DefaultStat<float>))] public float MaxRange;
    [Stat(nameof(ProjectileDamage), typeof(DefaultStat<float>))] public float ProjectileDamage;
    [Stat(nameof(DamageSplashRadius), typeof(DefaultStat<float>))] public float DamageSplashRadius;
    [Stat(nameof(DetectionRadius), typeof(DefaultStat<float>))] public float DetectionRadius;
    [Stat(nameof(DetectionHitType), typeof(DefaultStat<RadiusDetectionHitType>))] public RadiusDetectionHitType DetectionHitType;
    [Stat(nameof(VisibilityShotFee), typeof(DefaultStat<float>))] public float VisibilityShotFee;
    [Stat(nameof(MinHorizontalDispersion), typeof(DefaultStat<float>))] public float MinHorizontalDispersion;
    [Stat(nameof(MaxHorizontalDispersion), typeof(DefaultStat<float>))] public float MaxHorizontalDispersion;
    [Stat(nameof(ShootDispersionBufferIncrement), typeof(DefaultStat<float>))] public float ShootDispersionBufferIncrement;
    [Stat(nameof(TurnDispersionBufferIncrement), typeof(DefaultStat<float>))] public float TurnDispersionBufferIncrement;
    [Stat(nameof(DispersionCoolingCoeff), typeof(DefaultStat<float>))] public float DispersionCoolingCoeff;
    [Stat(nameof(RotationSpeed), typeof(DefaultStat<float>))] public float RotationSpeed;
    [Stat(nameof(ShootingSectorRange), typeof(DefaultStat<float>))] public float ShootingSectorRange;
    [Stat(nameof(AdditionalShootingSectorRange), typeof(DefaultStat<float>))] public float AdditionalShootingSectorRange;
    [Stat(nameof(ElevationSpeed), typeof(DefaultStat<float>))] public float ElevationSpeed;
    [Stat(nameof(TargetLockTime), typeof(DefaultStat<float>))] public float TargetLockTime;
    [Stat(nameof(FakeShotCount), typeof(DefaultStat<int>))] public int FakeShotCount;
    /// <summary>
    /// A flags enum, so a weapon can name several layers: Underwater (2) with Abovewater (4) is 6.
    /// Test for one layer with a bitwise and, since 6 equals neither of the two.
    /// </summary>
    [Stat(nameof(FocusTargetLayers), typeof(DefaultStat<FocusLayerType>))] public FocusLayerType FocusTargetLayers;
    [Stat(nameof(FocusTargetType), typeof(DefaultStat<FocusTargetType>))] public FocusTargetType FocusTargetType;
    [Stat(nameof(ProjectileLifeTime), typeof(DefaultStat<float>))] public float ProjectileLifeTime;
    [Stat(nameof(RangeDependentProjectileLifetime), typeof(DefaultStat<bool>))] public bool RangeDependentProjectileLifetime;
    [Stat(nameof(ProjectileBaseDetectionDistance), typeof(DefaultStat<float>))] public float ProjectileBaseDetectionDistance;
    [Stat(nameof(ProjectileMaxDetectionDistance), typeof(DefaultStat<float>))] public float ProjectileMaxDetectionDistance;
    [Stat(nameof(ProjectileDetectionMult), typeof(DefaultStat<float>))] public float ProjectileDetectionMult;
    /// <summary>
    /// Uses the same flags as FocusTargetLayers but has its own id, so the two are set
    /// independently.
    /// </summary>
    [Stat(nameof(ProjectileFocusLayer), typeof(DefaultStat<FocusLayerType>))] public FocusLayerType ProjectileFocusLayer;
    [Stat(nameof(ProjectileHealth), typeof(DefaultStat<float>))] public float ProjectileHealth;
    [Stat(nameof(StatusEffectType), typeof(DefaultStat<StatusEffectType>))] public StatusEffectType StatusEffectType;
    [Stat(nameof(StatusEffectChance), typeof(DefaultStat<float>))] public float StatusEffectChance;
    [Stat(nameof(AmmoDetonationChance), typeof(DefaultStat<float>))] public float AmmoDetonationChance;
    [Stat(nameof(StatusEffectDuration), typeof(DefaultStat<float>))] public float StatusEffectDuration;
    [Stat(nameof(PenetrationChance), typeof(DefaultStat<float>))] public float PenetrationChance;

    /// <summary>
    /// Lets code that knows just IConfig read the id, which a public field can't provide for an
    /// interface property.
    /// </summary>
    string IConfig.Id => Id;

    /// <summary>
    /// True for any negative count, not just -1, and false for 0. It is worked out on each read, so
    /// it follows changes of AmmunitionCount.
    /// </summary>
    public bool AmmunitionInfinity => AmmunitionCount < 0;

    /// <summary>The seconds between two events of a rate; 0 for a rate that is not positive.</summary>
    public static float RateToTime(float rate) => rate > 0 ? 1 / rate : 0;
}
