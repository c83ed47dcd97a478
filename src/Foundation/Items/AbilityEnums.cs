namespace Zeph.Items;

/// <summary>What an ability does; the numbers are sent in the battle's configuration.</summary>
public enum AbilityType
{
    Default = 0,
    Flare = 1,
    InstantHeal = 2,
    LongHeal = 3,
    Smoke = 4,
    MineSpawner = 5,
    MarkTarget = 6,
    GhostTrigger = 7,
    Brander = 8,
    FireRaiser = 9,
}

/// <summary>Whether an ability has a button or triggers itself.</summary>
public enum AbilityUseType : byte
{
    Active,
    Passive,
}

[Flags]
public enum AbilityTargetType : byte
{
    None = 0,
    OwnerPawn = 2,
    MainPawn = 4,
}
