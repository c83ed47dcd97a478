using MessagePack;

namespace Quill.Protocol.Configs;

/// <summary>All squadron members: aircraft, helicopters, landing craft and satellites.</summary>
[MessagePackObject, ConfigKey("Vehicles")]
public sealed class VehicleConfigs
{
    [Key(0)] public List<BaseVehicleInfo> Vehicles = null!;
}

/// <summary>One squadron member.</summary>
[MessagePackObject]
public sealed class BaseVehicleInfo
{
    [Key(0)] public uint GameId;
    [Key(1)] public string VehicleItemId = null!;
    [Key(2)] public List<EquippedSocketInfo> Sockets = null!;
    [Key(3)] public PawnType PawnType;
    [Key(4)] public List<BuffInfo> Buffs = null!;
    /// <summary>The kind of socket that launches it.</summary>
    [Key(5)] public EquippedSocketType EquippedSocketType;
    [Key(6)] public int MergeTier;
    [Key(7)] public float DamageMultiplier;
}

[MessagePackObject, ConfigKey("Squadron")]
public sealed class SquadronConfig
{
    [Key(0)] public List<BaseSquadronInfo> Squadrons = null!;
}

/// <summary>One squadron and the launcher it belongs to.</summary>
[MessagePackObject]
public sealed class BaseSquadronInfo
{
    [Key(0)] public uint GameId;
    [Key(1)] public List<uint> SquadronParticipants = null!;
    /// <summary>How often it can be launched.</summary>
    [Key(2)] public int AmmunitionCount;
    [Key(3)] public uint OwnerGameId;
    [Key(4)] public bool Landing;
    [Key(5)] public uint LauncherGameId;
}

/// <summary>The squadrons that each landing launcher uses.</summary>
[MessagePackObject, ConfigKey("LandingAmmunition")]
public sealed class LandingAmmunitionSourcesConfig
{
    [Key(0)] public List<LandingAmmunitionSourcesInfo> Sources = null!;
}

/// <summary>The squadrons of one landing launcher.</summary>
[MessagePackObject]
public sealed class LandingAmmunitionSourcesInfo
{
    [Key(0)] public uint LandingLauncherGameId;
    [Key(1)] public List<uint> AmmunitionSources = null!;
}

[MessagePackObject, ConfigKey("Satellite")]
public sealed class SatelliteConfig
{
    [Key(0)] public List<BaseSatelliteInfo> Satellites = null!;
}

/// <summary>One satellite and its effect on its ship.</summary>
[MessagePackObject]
public sealed class BaseSatelliteInfo
{
    [Key(0)] public uint PawnGameId;
    [Key(1)] public uint SquadronGameId;
    [Key(2)] public uint OwnerGameId;
    [Key(3)] public int SatelliteIndex;
    [Key(4)] public List<BaseSatelliteBuffInfo> Buffs = null!;
}

/// <summary>One stat modification that a satellite grants.</summary>
[MessagePackObject]
public sealed class BaseSatelliteBuffInfo
{
    [Key(0)] public StatType StatType;
    [Key(1)] public StatModificationType ModificationType;
    [Key(2)] public float ModificationValue;
}
