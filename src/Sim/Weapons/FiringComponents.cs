namespace Zeph.Weapons;

/// <summary>The weapon belongs to its pawn's selected group.</summary>
public struct SelectedWeaponTag : IComponent, IEnableable;

/// <summary>No sector, depth or landing rule keeps the weapon from firing.</summary>
public struct WeaponAvailableTag : IComponent, IEnableable;

/// <summary>The weapon fires in this frame.</summary>
[LocalOnly]
public struct IsShootingTag : IComponent, IEnableable;

/// <summary>The weapon's muzzles still need their game ids.</summary>
public struct UpdateWeaponSourceIdTag : IComponent, IEnableable;

/// <summary>A pawn's trigger, held by player or bot.</summary>
public struct FireData : IComponent
{
    public bool Fire;
}

/// <summary>An ability pulls the trigger of this hidden weapon.</summary>
[LocalOnly]
public struct AbilityWeaponData : IComponent
{
    public bool Fire;
}

/// <summary>Where a weapon stands in its sequence of shots.</summary>
public struct ShootingStatusData : IComponent
{
    public bool Fire;
    [LocalOnly] public bool IsShooting;
    [LocalOnly] public bool IsFakeShot;
    public bool IsActivated;

    /// <summary>The random delay before the shot is running.</summary>
    [LocalOnly] public bool ShootPreparation;

    /// <summary>The muzzle that fires next.</summary>
    public int NextPivotIndex;

    /// <summary>A launcher's trigger has been down since the last frame.</summary>
    public bool IsTriggerHeld;

    public bool TransitionToSquadron;

    /// <summary>Seconds for which another client's weapon counts as firing unless another shot arrives.</summary>
    public float RemoteFireTime;
}

/// <summary>Rounds in reserve, or charges of an ability.</summary>
public struct AmmunitionData : IComponent
{
    public int AmmunitionCount;
    public bool Infinity;

    public readonly bool HasAmmunition => Infinity || AmmunitionCount > 0;
}

/// <summary>Rounds loaded, fake shots included.</summary>
public struct WeaponMagasinData : IComponent
{
    public int CurrentMagasin;
    public int MagasinSize;
}

/// <summary>Reload and the pause between shots, in seconds: the full times and what is left of them.</summary>
public struct RechargingData : IComponent
{
    public float RechargeCooldownTime;
    public float RechargeTime;
    public float ShootCooldownTime;
    public float ShootWaitTime;

    public readonly bool IsRecharging => RechargeTime > 0;

    public readonly bool IsWaitShoot => ShootWaitTime > 0;
}

/// <summary>Times the harmless shots that make a rapid-fire gun look faster.</summary>
public struct FakeShotRechargingData : IComponent
{
    public float FakeCooldownTime;
    public float FakeShotCooldownTime;

    /// <summary>The real shot, and those that are only shown. All of them use up rounds of the magazine.</summary>
    public int ShotsARound;

    public readonly bool IsFakeShotRecharging => FakeCooldownTime > 0;
}

/// <summary>The random delay that keeps the guns of a group from firing as one.</summary>
public struct ShootDelayData : IComponent, IEnableable
{
    public float MaxDelay;
    [LocalOnly] public float Delay;
}

/// <summary>What a weapon fires.</summary>
public struct FiredProjectileData : IComponent
{
    public Entity ProjectileEntity;
    public float Damage;
    public float SplashRadius;
    public float DetectionRadius;
    public RadiusDetectionHitType DetectionHitType;
    public float PenetrationChance;
}

/// <summary>How much one shot gives its pawn away.</summary>
public struct VisibilityShotFeeData : IComponent
{
    public float Value;
}

/// <summary>How a rocket leaves its launcher.</summary>
public struct RocketLaunchData : IComponent
{
    public RocketLaunchType LaunchType;
    public float MortarStartMaxPosition;

    /// <summary>Where a rocket begins to fly: a mortar has thrown it out of its muzzle first.</summary>
    public readonly Vector3 StartFrom(in TransformData muzzle) =>
        LaunchType == RocketLaunchType.Mortar ? muzzle.Position + muzzle.Forward * MortarStartMaxPosition : muzzle.Position;
}

/// <summary>The launcher's rockets fly to a place and burst at this height.</summary>
public struct HeavyRocketData : IComponent
{
    public float DetonationHeight;
}

/// <summary>The model built into the pawn that takes over this weapon's turning and muzzles.</summary>
public struct OverrideWeaponData : IComponent
{
    public Entity Entity;
}

/// <summary>Marks a muzzle.</summary>
public struct ShootPivotData : IComponent;

/// <summary>One muzzle of a weapon, in firing order.</summary>
public struct ShootPivotElement : IBufferElement
{
    public Entity Entity;
}

/// <summary>One muzzle of any weapon of the pawn.</summary>
public struct PawnShootPivotSource : IBufferElement
{
    public Entity Value;
    public uint GameId;
}

/// <summary>The entity of one socket of the pawn, in socket order.</summary>
public struct SocketOverrideElement : IBufferElement
{
    public Entity Entity;
}

/// <summary>Request: this weapon starts a full reload.</summary>
public struct WeaponRechargeData : IComponent
{
    public Entity Entity;
}

/// <summary>A bomb of the squadron that is still falling.</summary>
public struct LaunchedAirbombElement : IBufferElement
{
    public Entity Value;
}

/// <summary>A heavy rocket of the pawn that is still flying.</summary>
public struct LaunchedHeavyRocketElement : IBufferElement
{
    public Entity Value;
}
