/*
 * Collects the string ids by which stats are named in code, in one static class for each subject:
 * pawns, detection, weapons, abilities, weapon slots, satellite buffs and a few general stats. A
 * constant made with nameof has its own name as its value, so PawnStatId.Health is "Health", and
 * renaming the constant renames the id. PawnConfig and WeaponConfig take nearly all their ids from
 * the names of their fields, so a field and its constant here must be spelled alike to mean the
 * same stat. StatsService takes stat ids as plain strings and doesn't check them against these
 * classes.
 */
namespace Zeph.Items.Stats;

/// <summary>The ids of a pawn's own stats.</summary>
public static class PawnStatId
{
    /// <summary>
    /// These must stay compile-time constants, because PawnConfig passes Speed to an attribute,
    /// whose string argument has to be a constant. nameof may name the very constant being
    /// declared, since it takes the name and not the value.
    /// </summary>
    public const string Id = nameof(Id);
    public const string PawnType = nameof(PawnType);
    public const string PawnSubtype = nameof(PawnSubtype);
    /// <summary>
    /// PawnConfig has no field for this id, unlike the other ids of this class.
    /// </summary>
    public const string BotType = nameof(BotType);
    public const string FocusLayer = nameof(FocusLayer);
    public const string FocusTargetType = nameof(FocusTargetType);
    public const string Health = nameof(Health);
    public const string HelicopterLandingItemId = nameof(HelicopterLandingItemId);
    public const string RicochetChance = nameof(RicochetChance);
    public const string Level = nameof(Level);
    public const string MergeTier = nameof(MergeTier);
    public const string DamageMultiplier = nameof(DamageMultiplier);
    public const string Speed = nameof(Speed);
}

/// <summary>The ids of the stats for detecting and being detected.</summary>
public static class DetectionStatId
{
    /// <summary>
    /// PawnConfig has a field of the same name for each id of this class. WeaponConfig has separate
    /// ids that begin with Projectile, so "DetectionMult" and "ProjectileDetectionMult" are
    /// different stats.
    /// </summary>
    public const string BaseDetectionDistance = nameof(BaseDetectionDistance);
    public const string MaxDetectionDistance = nameof(MaxDetectionDistance);
    public const string DetectionMult = nameof(DetectionMult);
    public const string DetectionCoolingPerSecond = nameof(DetectionCoolingPerSecond);
    public const string DetectionTime = nameof(DetectionTime);
    public const string GhostTime = nameof(GhostTime);
    public const string UnderwaterDistanceMult = nameof(UnderwaterDistanceMult);
    public const string UnderwaterDetectionMult = nameof(UnderwaterDetectionMult);
}

/// <summary>The ids of the stats of weapons and launchers.</summary>
public static class WeaponStatId
{
    /// <summary>
    /// PawnConfig uses this id too, as well as ShootRate, AmmunitionCount, SquadronSize and
    /// SquadronCount, so a change to one of them concerns pawns and not just weapons.
    /// </summary>
    public const string RechargeRate = nameof(RechargeRate);
    public const string ShootRate = nameof(ShootRate);
    public const string MagasinSize = nameof(MagasinSize);
    public const string AmmunitionCount = nameof(AmmunitionCount);
    public const string Volley = nameof(Volley);
    public const string IsAutoFire = nameof(IsAutoFire);
    public const string IsAutoAim = nameof(IsAutoAim);
    public const string MaxShootDelay = nameof(MaxShootDelay);
    public const string MinRange = nameof(MinRange);
    public const string MaxRange = nameof(MaxRange);
    public const string ProjectileDamage = nameof(ProjectileDamage);
    public const string DamageSplashRadius = nameof(DamageSplashRadius);
    public const string DetectionRadius = nameof(DetectionRadius);
    public const string DetectionHitType = nameof(DetectionHitType);
    public const string VisibilityShotFee = nameof(VisibilityShotFee);
    public const string MinHorizontalDispersion = nameof(MinHorizontalDispersion);
    public const string MaxHorizontalDispersion = nameof(MaxHorizontalDispersion);
    public const string ShootDispersionBufferIncrement = nameof(ShootDispersionBufferIncrement);
    public const string TurnDispersionBufferIncrement = nameof(TurnDispersionBufferIncrement);
    public const string DispersionCoolingCoeff = nameof(DispersionCoolingCoeff);
    public const string RotationSpeed = nameof(RotationSpeed);
    public const string ShootingSectorRange = nameof(ShootingSectorRange);
    public const string AdditionalShootingSectorRange = nameof(AdditionalShootingSectorRange);
    public const string ElevationSpeed = nameof(ElevationSpeed);
    public const string TargetLockTime = nameof(TargetLockTime);
    public const string FakeShotCount = nameof(FakeShotCount);
    public const string FocusTargetLayers = nameof(FocusTargetLayers);
    /// <summary>
    /// Has the same text as PawnStatId.FocusTargetType, so the string alone doesn't tell whether a
    /// pawn or a weapon is meant; that has to come from the record it is used with.
    /// </summary>
    public const string FocusTargetType = nameof(FocusTargetType);
    public const string ProjectileLifeTime = nameof(ProjectileLifeTime);
    public const string RangeDependentProjectileLifetime = nameof(RangeDependentProjectileLifetime);
    public const string ProjectileBaseDetectionDistance = nameof(ProjectileBaseDetectionDistance);
    public const string ProjectileMaxDetectionDistance = nameof(ProjectileMaxDetectionDistance);
    public const string ProjectileDetectionMult = nameof(ProjectileDetectionMult);
    public const string ProjectileFocusLayer = nameof(ProjectileFocusLayer);
    public const string ProjectileHealth = nameof(ProjectileHealth);
    public const string StatusEffectType = nameof(StatusEffectType);
    public const string StatusEffectChance = nameof(StatusEffectChance);
    public const string AmmoDetonationChance = nameof(AmmoDetonationChance);
    public const string StatusEffectDuration = nameof(StatusEffectDuration);
    public const string PenetrationChance = nameof(PenetrationChance);
    /// <summary>
    /// WeaponConfig has no field for this id or for SquadronCount; PawnConfig holds both values,
    /// because a launcher takes its squadron sizes from the record of the unit it launches.
    /// </summary>
    public const string SquadronSize = nameof(SquadronSize);
    public const string SquadronCount = nameof(SquadronCount);
}

/// <summary>
/// The ids of the stats of abilities. Some are close to the ids of pawns without being equal:
/// DamageMult here is "DamageMult", while PawnStatId.DamageMultiplier is "DamageMultiplier", so a
/// string from one class doesn't find the stat of the other.
/// </summary>
public static class AbilityStatId
{
    public const string AbilityType = nameof(AbilityType);
    public const string Cooldown = nameof(Cooldown);
    public const string UseCount = nameof(UseCount);
    public const string ActivationDelay = nameof(ActivationDelay);
    public const string Duration = nameof(Duration);
    public const string HealAmount = nameof(HealAmount);
    public const string TickCount = nameof(TickCount);
    public const string AbilityUseType = nameof(AbilityUseType);
    public const string AbilityTargetType = nameof(AbilityTargetType);
    public const string PassiveTriggerValue = nameof(PassiveTriggerValue);
    public const string SplashMinRadius = nameof(SplashMinRadius);
    public const string SplashMaxRadius = nameof(SplashMaxRadius);
    public const string Damage = nameof(Damage);
    public const string EffectDuration = nameof(EffectDuration);
    public const string DamageMult = nameof(DamageMult);
    public const string Radius = nameof(Radius);
    public const string AdditionalDisplayData = nameof(AdditionalDisplayData);
    public const string CheckPassiveActivationDelay = nameof(CheckPassiveActivationDelay);
    public const string AbilityLevel = nameof(AbilityLevel);
}

/// <summary>The ids of the stats of a unit's built-in slot.</summary>
public static class PawnWeaponSlotStatId
{
    public const string PawnId = nameof(PawnId);
    public const string Index = nameof(Index);
    public const string EquipmentSlotType = nameof(EquipmentSlotType);
    public const string SocketCount = nameof(SocketCount);
    public const string EquipItemModel = "PawnWeaponSlotStatId";
}

/// <summary>The ids of the stats of an escort's buff.</summary>
public static class SatelliteBuffStatId
{
    public const string StatType = nameof(StatType);
    public const string ModificationType = nameof(ModificationType);
    public const string ModificationValue = nameof(ModificationValue);
    public const string BuffedValue = nameof(BuffedValue);
}

/// <summary>Short ids of general stats.</summary>
public static class StatId
{
    /// <summary>
    /// These values are written out and differ from the names of the constants: StatId.Health is
    /// "heal", while PawnStatId.Health is "Health". One can't replace the other in a lookup, and
    /// renaming a constant here leaves its id as it was.
    /// </summary>
    public const string Health = "heal";
    public const string Damage = "dmg";
    public const string Speed = "mv_spd";
    public const string RespawnCount = "rsp";
}
