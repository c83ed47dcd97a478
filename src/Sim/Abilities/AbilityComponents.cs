namespace Zeph.Abilities;

/// <summary>An ability: a separate entity under its pawn.</summary>
public struct AbilityTag : IComponent;

/// <summary>One ability of a pawn.</summary>
public struct AbilityElementData : IBufferElement
{
    public Entity Entity;
}

/// <summary>On a pawn: the request to use the ability with this index.</summary>
public struct AbilityControlData : IComponent
{
    public bool Activate;
    public int AbilityIndex;
}

/// <summary>An ability's place on its pawn.</summary>
public struct AbilityIndexData : IComponent
{
    public int Index;
}

/// <summary>Seconds from use to effect, and seconds that the effect lasts.</summary>
public struct AbilityTimeSettingsData : IComponent
{
    public float ActivationDelay;
    public float DurationOfApply;
}

/// <summary>A use has been asked for and not carried out yet.</summary>
public struct AbilityUseStatusData : IComponent
{
    public bool Use;
}

/// <summary>Server time of the last use.</summary>
public struct ActivationAbilityTimestamp : IComponent
{
    public int Value;
}

/// <summary>What an ability's button shows.</summary>
public enum AbilityStatus
{
    Ready,
    Reloading,
    NoAmmo,
    Blocked,
    Active,
    Default,
}

/// <summary>An ability's status and the quantity behind it.</summary>
public struct AbilityStatusData : IComponent
{
    public AbilityStatus Status;
    public float CurrentValue;
    public float CurrentValueNormalized;
}

/// <summary>Now is a good moment to use this ability.</summary>
[LocalOnly]
public struct UseRecommendationTag : IComponent, IEnableable;

/// <summary>The sound and the voice lines of an ability.</summary>
public struct SFXAbilityData : IComponent
{
    public string Name;
    public string UseVoiceName;
    public string ReadyVoiceName;
}

/// <summary>The template of the record that each use leaves.</summary>
public struct AbilityPrefabData : IComponent
{
    public Entity UsePrefab;
}

/// <summary>Request: tell the room of a use.</summary>
public struct AbilityUseData : IComponent
{
    public uint AbilityGameId;
    public int ActivationTimestamp;
}

/// <summary>The ability can trigger itself; it checks every <c>CheckActivationDelay</c> seconds.</summary>
public struct PassiveAbilityTag : IComponent
{
    public float TriggerValue;
    public float CheckActivationTimer;
    public float CheckActivationDelay;
}

/// <summary>The ability works only once its pawn is dead, where all others work only while theirs lives.</summary>
public struct AfterDeathAbilityTag : IComponent;

/// <summary>A repair of its targets: recommended to a pawn that is badly hurt or getting worse.</summary>
public struct HealAbilityTag : IComponent;

/// <summary>Recommended to a pawn at which many missiles fly.</summary>
public struct MissileDefenceTag : IComponent;

/// <summary>An entity that the ability acts on.</summary>
public struct AbilityApplyTargetData : IBufferElement
{
    public Entity ApplyTarget;
}

/// <summary>The ability has just been used.</summary>
public struct PreparationAbility : IComponent;

/// <summary>The delay between use and effect is running.</summary>
public struct ActivationAbility : IComponent;

/// <summary>The ability is in use.</summary>
public struct ActiveAbility : IComponent;

/// <summary>The effect is being applied: its progress from 0 to 1, and this frame's share of that.</summary>
public struct ApplyAbility : IComponent
{
    public float Progress;
    public float Delta;
}

/// <summary>The ability must stop.</summary>
public struct AbilityStopTag : IComponent;
