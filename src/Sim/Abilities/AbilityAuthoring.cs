using Zeph.Items.Records;

namespace Zeph.Abilities;

/// <summary>Marks the authoring that makes the abilities of one kind out of their items.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AbilityKindAttribute(AbilityType type) : Attribute
{
    public AbilityType Type => type;
}

/// <summary>What every ability carries; its numbers come from its stats once it is spawned.</summary>
public abstract class BaseAbilityAuthoring : Authoring
{
    public string SFXName = "";
    public string UseVoiceName = "";
    public string ReadyVoiceName = "";

    /// <summary>Sets the sounds and effects of the item. A kind overrides it to keep more than the sounds of its use.</summary>
    public virtual void SetCues(AbilityCues cues)
    {
        SFXName = cues.Sound;
        UseVoiceName = cues.UseVoice;
        ReadyVoiceName = cues.ReadyVoice;
    }

    public override void Bake(Baker baker)
    {
        baker.Add<AbilityTag>();
        baker.Add<OwnerData>();
        baker.Add<ItemIdData>();
        baker.Add<GameEntityId>();
        baker.Add<NeedInitialize>();
        baker.Add<AbilityIndexData>();
        baker.Add<AmmunitionData>();
        baker.Add<RechargingData>();
        baker.Add<ShootDelayData>();
        baker.Add<AbilityUseStatusData>();
        baker.Add<ActivationAbilityTimestamp>();
        baker.Add<AbilityTimeSettingsData>();
        baker.Add<AbilityStatusData>();
        baker.Add<UseRecommendationTag>();
        baker.Add(new SFXAbilityData { Name = SFXName, UseVoiceName = UseVoiceName, ReadyVoiceName = ReadyVoiceName });
    }
}

/// <summary>An ability that its pawn can trigger automatically.</summary>
public abstract class PassiveAbilityAuthoring<TAbility> : BaseAbilityAuthoring where TAbility : struct, IComponent
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<TAbility>();
        baker.Add<PassiveAbilityTag>();
    }
}

/// <summary>Gives the path of the record that each use of an ability leaves.</summary>
public sealed class AbilityUsePrefabAuthoring : Authoring
{
    public required string UsePrefab;

    public override void Bake(Baker baker) => baker.Add(new AbilityPrefabData { UsePrefab = baker.Prototype(UsePrefab) });
}

/// <summary>The record of one use.</summary>
public sealed class AbilityUseDataAuthoring : ComponentAuthoring<AbilityUseData>;
