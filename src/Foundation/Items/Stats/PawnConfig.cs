/*
 * Holds the stats of one pawn as public fields, which a Stat attribute ties to a stat id and to a
 * DefaultStat of the field's own type. Apart from Speed, which uses its constant, the ids come
 * from nameof, so they match the constants of PawnStatId, DetectionStatId and WeaponStatId by
 * spelling alone, and renaming a field changes its id. StatsService reads these records from the
 * "Pawn" folder and keeps the PawnSubtype of each by Id.
 */
using Quill.Configs;
using Quill.Protocol;
using Quill.Stats;

namespace Zeph.Items.Stats;

/// <summary>The stats of a ship or of a launched unit, whose launcher takes its rates and squadron sizes from here too.</summary>
public sealed class PawnConfig : IConfig
{
    /// <summary>
    /// Must be unique among pawns, because StatsService builds a dictionary from it and a second
    /// record with the same Id stops the load with an ArgumentException.
    /// </summary>
    [Stat(nameof(Id), typeof(DefaultStat<string>))] public string Id = "";
    [Stat(nameof(PawnType), typeof(DefaultStat<PawnType>))] public PawnType PawnType;
    [Stat(nameof(PawnSubtype), typeof(DefaultStat<PawnSubtype>))] public PawnSubtype PawnSubtype;
    [Stat(nameof(BaseDetectionDistance), typeof(DefaultStat<float>))] public float BaseDetectionDistance;
    [Stat(nameof(MaxDetectionDistance), typeof(DefaultStat<float>))] public float MaxDetectionDistance;
    [Stat(nameof(DetectionMult), typeof(DefaultStat<float>))] public float DetectionMult;
    [Stat(nameof(DetectionCoolingPerSecond), typeof(DefaultStat<float>))] public float DetectionCoolingPerSecond;
    [Stat(nameof(DetectionTime), typeof(DefaultStat<float>))] public float DetectionTime;
    [Stat(nameof(UnderwaterDistanceMult), typeof(DefaultStat<float>))] public float UnderwaterDistanceMult;
    [Stat(nameof(UnderwaterDetectionMult), typeof(DefaultStat<float>))] public float UnderwaterDetectionMult;
    [Stat(nameof(GhostTime), typeof(DefaultStat<float>))] public float GhostTime;
    [Stat(nameof(SquadronSize), typeof(DefaultStat<int>))] public int SquadronSize;
    [Stat(nameof(SquadronCount), typeof(DefaultStat<int>))] public int SquadronCount;
    [Stat(nameof(AmmunitionCount), typeof(DefaultStat<int>))] public int AmmunitionCount;
    [Stat(nameof(RechargeRate), typeof(DefaultStat<float>))] public float RechargeRate;
    [Stat(nameof(ShootRate), typeof(DefaultStat<float>))] public float ShootRate;
    /// <summary>
    /// A flags enum, so one value can combine layers: Abovewater (4) with Air (16) is stored as 20.
    /// </summary>
    [Stat(nameof(FocusLayer), typeof(DefaultStat<FocusLayerType>))] public FocusLayerType FocusLayer;
    [Stat(nameof(FocusTargetType), typeof(DefaultStat<FocusTargetType>))] public FocusTargetType FocusTargetType;
    [Stat(nameof(Health), typeof(DefaultStat<float>))] public float Health;
    [Stat(nameof(HelicopterLandingItemId), typeof(DefaultStat<string>))] public string HelicopterLandingItemId = "";
    [Stat(nameof(RicochetChance), typeof(DefaultStat<float>))] public float RicochetChance;
    [Stat(nameof(DamageMultiplier), typeof(DefaultStat<float>))] public float DamageMultiplier;
    [Stat(nameof(Level), typeof(DefaultStat<int>))] public int Level;
    [Stat(nameof(MergeTier), typeof(DefaultStat<int>))] public int MergeTier;

    /// <summary>A ship's top speed in knots, as shown in port. It is calculated from its handling.</summary>
    [Stat(PawnStatId.Speed, typeof(DefaultStat<float>))] public float Speed;

    /// <summary>
    /// A field can't implement an interface property, so this explicit member passes the field on.
    /// Id on the right is the field, so the property doesn't call itself.
    /// </summary>
    string IConfig.Id => Id;
}
