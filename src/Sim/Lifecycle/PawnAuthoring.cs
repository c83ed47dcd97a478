namespace Zeph.Lifecycle;

/// <summary>What every pawn carries.</summary>
public sealed class BasePawnAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<NeedFinalizeSpawn>();
        baker.Add<GameEntityId>();
        baker.Add<TeamData>();
        baker.Add<ItemIdData>();
        baker.Add<PawnTypeData>();
        baker.Add<OwnerData>();
        baker.Add<RecalculateLinkedEntityGroupTag>();
        AddMotion(baker);
        AddArms(baker);
        AddHealth(baker);
        baker.AddSight();
    }

    static void AddMotion(Baker baker)
    {
        baker.Add<VelocityData>();
        baker.Add<NetworkMovementInput>();
        baker.Add<NetworkMovementOutput>();
        baker.Add<ExtrapolatedData>();
        baker.Add<TransformViewData>();
        baker.Add<PawnMarkerViewData>();
    }

    static void AddArms(Baker baker)
    {
        baker.AddBuffer<SocketGroupElementData>();
        baker.Add<SelectedWeaponGroupData>();
        baker.Add<GeneralFocusingData>();
        baker.Add<FocusingData>();
        baker.Add<TargetData>();
        baker.Add<SightData>();
        baker.Add<FireData>();
        baker.AddBuffer<AbilityElementData>();
        baker.Add<AbilityControlData>();
        baker.Add(new OutgoingDamageMultiplierData { DefaultMultiplier = 1, Multiplier = 1 });
    }

    static void AddHealth(Baker baker)
    {
        baker.Add<HealthData>();
        baker.AddBuffer<InputDamage>();
        baker.AddBuffer<HealthChanges>();
        baker.AddBuffer<TakenHealthChange>();
        baker.Add(LastNetworkDamageTimestampData.None);
        baker.Add<ProjectileDangerAlertData>();
    }
}

/// <summary>Lets hits glance off a pawn; the chance comes from its stats.</summary>
public sealed class RicochetChancePawnAuthoring : ComponentAuthoring<RicochetChanceData>;

/// <summary>Gives a pawn magazines that can blow up.</summary>
public sealed class AmmoDetonationPawnAuthoring : Authoring
{
    public float ResistanceChance;
    public float DamagePercent;

    public override void Bake(Baker baker)
    {
        baker.Add(new AmmoDetonationResistanceData { ResistanceChance = ResistanceChance, DamagePercent = DamagePercent });
        baker.AddBuffer<DetonatedSectorData>();
    }
}

/// <summary>Lets a weapon's hits set off magazines; the chance comes from its stats.</summary>
public sealed class AmmoDetonationSourceAuthoring : ComponentAuthoring<AmmoDetonationSourceData>;
