namespace Zeph.Items;

/// <summary>Where a target is.</summary>
[Flags]
public enum FocusLayerType : byte
{
    None = 0,
    Underwater = 2,
    Abovewater = 4,
    OverWaves = 8,
    Air = 16,
    Ground = 32,
}

/// <summary>What a target is.</summary>
[Flags]
public enum FocusTargetType : byte
{
    None = 0,
    Ship = 2,
    Aviation = 4,
    Projectile = 8,
    Landing = 16,
}

/// <summary>The crosshair that a weapon is aimed with.</summary>
public enum CrosshairType
{
    None,
    TurretBase,
    TurretWithLockTarget,
    Rocket,
    HeavyRocket,
    Airbomb,
    UnguidedTorpedo,
    StraightLanding,
    HelicopterLanding,
    Default,
    Machinegun,
}
