namespace Zeph.Items.Stats;

/// <summary>The kinds of item that have stats; the names are also those of their folders in the configuration storage.</summary>
public enum StatItemType
{
    None,
    TestItem,
    Weapon,
    Pawn,
    Ability,
    Satellite,
    SatelliteBuffs,
}

/// <summary>How the value of a stat is written.</summary>
public enum StatFormatterType
{
    FloatRoundStatFormatter,
    FloatStatFormatter,
    IntStatFormatter,
    StringStatFormatter,
    HorizontalDispersionFormatter,
    PeriodicityFormatter,
    RangeFormatter,
    LevelStatFormatter,
    ProjectileDamageStatFormatter,
    DamageMultiplierStatFormatter,
    AbsStatFormatter,
    PercentFormatter,
}

/// <summary>How a stat of an ability is shown.</summary>
public enum AbilityDisplayStatType
{
    Default,
    Percentage,
    PercentageSubtract,
    Multiply,
    Inverse,

    /// <summary>In metres or feet, with its unit.</summary>
    Length,
}

/// <summary>The families of weapons as the interface tells them apart.</summary>
public enum WeaponType
{
    None,
    Airbomb,
    GuidedMissile,
    AntiAirTurret,
    AntiAirMissile,
    Cannon,
    AutoCannon,
    StrategicMissile,
    Missile,
    Mortar,
    Torpedo,
    Kamikaze,
    Machinegun,
    AirToAirMissile,
    Flamethrower,
}
