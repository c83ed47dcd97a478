namespace Zeph.Weapons;

/// <summary>A group of weapons that one button fires.</summary>
public struct WeaponSocketGroup : IComponent;

/// <summary>A group of launchers for aircraft or landing vehicles.</summary>
public struct VehicleSocketGroup : IComponent;

/// <summary>The group's weapons are flamethrowers.</summary>
public struct FlamethrowerGroupTag : IComponent;

/// <summary>The group's weapons fire torpedo spreads.</summary>
public struct UnguidedTorpedoGroupTag : IComponent;

/// <summary>The group is not shown in the hangar.</summary>
public struct HideSocketGroupTag : IComponent;

/// <summary>A group's number on its pawn.</summary>
public struct SocketGroupId : IComponent
{
    public int Id;
}

/// <summary>The group is its pawn's selected one.</summary>
public struct SelectedSocketGroupTag : IComponent, IEnableable;

/// <summary>The number of a pawn's selected group, or of the one that a request asks for.</summary>
public struct SelectedWeaponGroupData : IComponent
{
    public int Id;
}

/// <summary>The pawn that a request to select a group is meant for.</summary>
public struct TargetGameEntityId : IComponent
{
    public uint Id;
}

/// <summary>The place of a request to select a group among those that wait; entity numbers say nothing of age.</summary>
public struct SelectionOrderData : IComponent
{
    public int Order;
}

/// <summary>One group of a pawn.</summary>
public struct SocketGroupElementData : IBufferElement
{
    public Entity Entity;
}

/// <summary>One weapon or launcher of a group.</summary>
public struct SocketItemElementData : IBufferElement
{
    public Entity Entity;
}

/// <summary>Whether a group of machine guns is firing.</summary>
public struct MachinegunShootingData : IComponent
{
    public bool IsShooting;
}

/// <summary>The machine guns began or ceased to fire in this frame.</summary>
public struct MachinegunShootingStatusChanged : IComponent, IEnableable;

/// <summary><see cref="WeaponGroupStaticData"/> has to be filled from the group's weapons.</summary>
public struct WeaponGroupStaticDataRefreshTag : IComponent;

/// <summary>What does not change about a group's weapons.</summary>
public struct WeaponGroupStaticData : IComponent
{
    public int MagasinSize;
    public int WeaponCount;
    public float RechargeCooldown;
    public float ShootCooldownTime;
    public float MinDispersion;
    public float MaxDispersion;
    public float DamageSplashRadius;
    public float DetectionRadius;
    public bool VoleyShoot;
    public bool CanChangeAngleSector;
}

/// <summary>The state of a group's weapons, gathered each frame.</summary>
public struct WeaponGroupData : IComponent
{
    public float RechargeTime;
    public float ShootWaitTime;
    public float AmmunitionCount;
    public int CurrentMagasin;
    public int AimedCount;

    /// <summary>The largest among the weapons; -1 when none scatters.</summary>
    public float TurretDispersion;

    public bool AmmunitionInfinity;
    public bool Fire;
    public bool IsActivated;
    public bool Available;
    public bool TargetIsOutOfRange;
    public bool AdditionalRangeAngleSelected;

    /// <summary>The main spread is the wider one.</summary>
    public bool AdditionalRangeAngleIsLow;

    public readonly bool MagazineFilled => CurrentMagasin > 0;

    public readonly bool HasAmmunition => AmmunitionInfinity || AmmunitionCount > 0;

    public readonly bool IsEmpty => !AmmunitionInfinity && AmmunitionCount == 0 && CurrentMagasin == 0;

    public readonly bool IsRecharging => RechargeTime > 0;

    /// <summary>Sets the values from which gathering starts.</summary>
    public void Reset() => this = new WeaponGroupData
    {
        RechargeTime = float.MaxValue,
        ShootWaitTime = float.MaxValue,
        TurretDispersion = -1,
        AmmunitionInfinity = AmmunitionInfinity,
        TargetIsOutOfRange = TargetIsOutOfRange,
    };
}

/// <summary>What a weapon's button shows.</summary>
public enum WeaponStatus
{
    Ready,
    Reloading,
    OutOfRange,
    OutOfRangeBlock,
    NoAmmo,
    Inactive,
    Blocked,
    Aiming,
    Capturing,
    Active,
    NoTarget,
    Default,
}

/// <summary>A group's status and the quantity behind it, such as the reload time left.</summary>
[LocalOnly]
public struct WeaponGroupStatusData : IComponent
{
    public WeaponStatus Status;
    public float CurrentValue;
    public float CurrentValueNormalized;
}

/// <summary>The status that a group had when it was last seen selected.</summary>
[LocalOnly]
public struct NotifiedWeaponStatusData : IComponent
{
    public WeaponStatus Status;
}
