namespace Zeph.Abilities;

/// <summary>Lays a smoke screen.</summary>
public struct SmokeAbility : IComponent
{
    public Entity SmokePrefab;
    public Entity CurrentActiveSmoke;
}

/// <summary>Draws missiles off.</summary>
public struct FlareAbility : IComponent
{
    public string VFXName;
}

/// <summary>Blows the pawn up among its enemies.</summary>
public struct BranderAbility : IComponent
{
    /// <summary>What shows while the fuse burns.</summary>
    public string VFXName;

    public string BlastVFXName;
    public string BlastSFXName;
    public float SplashMinRadius;
    public float SplashMaxRadius;
    public float Damage;
}

/// <summary>Marks where unseen enemies are, for some seconds.</summary>
public struct GhostTriggerAbility : IComponent
{
    public float Duration;
}

/// <summary>Repairs at once.</summary>
public struct InstantHealAbility : IComponent
{
    public float HealAmount;
}

/// <summary>Repairs in a number of steps.</summary>
public struct LongHealAbility : IComponent
{
    public float HealAmount;
    public int HealCount;
    public int AppliedHealCount;
}

/// <summary>Marks an enemy, who then takes more damage.</summary>
public struct MarkTargetAbility : IComponent
{
    public float Duration;
    public float DamageMultiplier;
    public float Radius;
}

/// <summary>Fires the pawn's hidden flamethrower.</summary>
public struct FireRaiserAbility : IComponent;

/// <summary>Fires the pawn's hidden mine layer.</summary>
public struct MineSpawnerAbility : IComponent;

/// <summary>A player's mark on this ship, with the seconds that it has left.</summary>
public struct MarkedTargetByPlayer : IBufferElement
{
    public byte ShortPlayerId;
    public float Lifetime;
    public float DamageMultiplier;
}

/// <summary>The local player has marked this ship.</summary>
public struct MarkedTargetByLocalPlayerTag : IComponent, IEnableable;

/// <summary>A smoke screen, which leaves puffs behind its ship.</summary>
public struct BaseSmoke : IComponent
{
    public Entity SubSmokePrefab;
    public Vector3 LastSpawnedSmokePosition;
    public int LastSpawnedIndex;
    public float ShiftToSpawnInPercent;
    public float SubSmokeLifetime;
    public float SubSmokeSize;
}

/// <summary>One puff of a screen.</summary>
public struct SubSmokeElement : IBufferElement
{
    public Entity Value;
    public int Index;
    public bool ForceSubSmokeEnable;
    public bool ForceFullRadius;
}

/// <summary>A puff of smoke, which blocks sight.</summary>
public struct Smoke : IComponent;

/// <summary>The screen is being switched off.</summary>
public struct SmokeAbilityDisabledTag : IComponent;
