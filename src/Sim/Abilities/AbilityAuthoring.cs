namespace Zeph.Abilities;

/// <summary>What every ability carries; its numbers come from its stats once it is spawned.</summary>
public abstract class BaseAbilityAuthoring : Authoring
{
    public string SFXName = "";
    public string UseVoiceName = "";
    public string ReadyVoiceName = "";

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

/// <summary>The charge that blows its pawn up.</summary>
public sealed class BranderAbilityAuthoring : BaseAbilityAuthoring
{
    public string VFXName = "";
    public string BlastVFXName = "";
    public string BlastSFXName = "";

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new BranderAbility { VFXName = VFXName, BlastVFXName = BlastVFXName, BlastSFXName = BlastSFXName });
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

/// <summary>Flares.</summary>
public sealed class FlareAbilityAuthoring : BaseAbilityAuthoring
{
    public string VFXName = "";

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new FlareAbility { VFXName = VFXName });
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

/// <summary>Repair at once.</summary>
public sealed class InstantHealAbilityAuthoring : BaseAbilityAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<InstantHealAbility>();
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

/// <summary>Repair over time.</summary>
public sealed class LongHealAbilityAuthoring : BaseAbilityAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<LongHealAbility>();
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

/// <summary>An ability that its pawn may use by itself.</summary>
public abstract class PassiveAbilityAuthoring<TAbility> : BaseAbilityAuthoring where TAbility : struct, IComponent
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<TAbility>();
        baker.Add<PassiveAbilityTag>();
    }
}

/// <summary>The trigger of a hidden flamethrower.</summary>
public sealed class FireRaiserAbilityAuthoring : PassiveAbilityAuthoring<FireRaiserAbility>;

/// <summary>The sweep that finds unseen enemies.</summary>
public sealed class GhostTriggerAbilityAuthoring : PassiveAbilityAuthoring<GhostTriggerAbility>;

/// <summary>The marking of a target.</summary>
public sealed class MarkTargetAbilityAuthoring : PassiveAbilityAuthoring<MarkTargetAbility>;

/// <summary>The trigger of a hidden mine layer.</summary>
public sealed class MineSpawnerAbilityAuthoring : PassiveAbilityAuthoring<MineSpawnerAbility>;

/// <summary>The laying of smoke.</summary>
public sealed class SmokeAbilityAuthoring : BaseAbilityAuthoring
{
    /// <summary>The path of the screen's template.</summary>
    public required string SmokePrefab;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new SmokeAbility { SmokePrefab = baker.Prototype(SmokePrefab) });
    }
}

/// <summary>A smoke screen.</summary>
public sealed class BaseSmokeAuthoring : Authoring
{
    /// <summary>The path of the template of one puff.</summary>
    public required string SubSmokePrefab;

    /// <summary>The share of a puff's size that the ship moves before the next.</summary>
    public float ShiftToSpawnInPercent = 0.5f;

    public float SubSmokeLifetime = 5;
    public float SubSmokeSize = 10;

    public override void Bake(Baker baker)
    {
        baker.Add(new BaseSmoke
        {
            SubSmokePrefab = baker.Prototype(SubSmokePrefab),
            ShiftToSpawnInPercent = ShiftToSpawnInPercent,
            SubSmokeLifetime = SubSmokeLifetime,
            SubSmokeSize = SubSmokeSize,
        });
        baker.AddBuffer<SubSmokeElement>();
        baker.Add<TransformViewData>();
    }
}

/// <summary>Names, by its path, the record that each use of an ability leaves.</summary>
public sealed class AbilityUsePrefabAuthoring : Authoring
{
    public required string UsePrefab;

    public override void Bake(Baker baker) => baker.Add(new AbilityPrefabData { UsePrefab = baker.Prototype(UsePrefab) });
}

/// <summary>The record of one use.</summary>
public sealed class AbilityUseDataAuthoring : ComponentAuthoring<AbilityUseData>;
