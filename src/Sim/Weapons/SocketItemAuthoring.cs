namespace Zeph.Weapons;

/// <summary>What every socket item needs.</summary>
public abstract class BaseSocketItemAuthoring : Authoring
{
    /// <summary>The path of the template of its shot record.</summary>
    public string? ShootDataPrefab;

    public string? FeedbackDataPrefab;

    public override void Bake(Baker baker)
    {
        baker.Add<ItemIdData>();
        baker.Add<SpriteData>();
        baker.Add<GameEntityId>();
        baker.Add<OwnerData>();
        baker.Add<SelectedWeaponTag>();
        baker.Add<WeaponTargetLockTag>();
        baker.Add<WeaponAvailableTag>();
        baker.Add<IsShootingTag>();
        baker.Add<ShootingStatusData>();
        baker.Add<OverrideWeaponData>();
        baker.Add<ScaleViewData>();
        baker.Add<TransformViewData>();
        baker.Add<SocketCameraData>();
        baker.Add<CameraTargetData>();
        baker.Add(new ShootDataPrefabData
        {
            Prefab = baker.Prototype(ShootDataPrefab),
            FeedbackSignalPrefab = baker.Prototype(FeedbackDataPrefab),
        });
    }
}

/// <summary>A socket item with a magazine and a range.</summary>
public class BaseShootingWeaponAuthoring : BaseSocketItemAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<RechargingData>();
        baker.Add<WeaponRangeData>();
        baker.Add<WeaponMagasinData>();
        baker.Add<ShootDelayData>();
        baker.Add<FocusingData>();
    }
}

/// <summary>The charge of a drone, which is loaded and aimed as a gun is.</summary>
public sealed class BaseKamikazeWeaponAuthoring : BaseShootingWeaponAuthoring;

/// <summary>What every group of socket items needs; spawning fills its list.</summary>
public abstract class BaseSocketGroupAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<SocketGroupId>();
        baker.Add<WeaponGroupData>();
        baker.Add<WeaponGroupStatusData>();
        baker.Add<WeaponGroupStaticData>();
        baker.Add<WeaponGroupStaticDataRefreshTag>();
        baker.Add<SelectedSocketGroupTag>();
        baker.Add<OwnerData>();
        baker.Add<FocusingData>();
        baker.Add<RecalculateLinkedEntityGroupTag>();
        baker.AddBuffer<SocketItemElementData>();
    }
}

public sealed class WeaponGroupAuthoring : BaseSocketGroupAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<WeaponSocketGroup>();
        baker.Add<TargetData>();
    }
}
