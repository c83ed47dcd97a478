namespace Zeph.Weapons;

/// <summary>What every kind of weapon needs to aim.</summary>
public abstract class BaseWeaponAuthoring : Authoring
{
    public float FovMult = 1;
    public bool CanUnderwaterFire;

    public override void Bake(Baker baker)
    {
        baker.Add<UpdateWeaponSourceIdTag>();
        baker.Add<AimData>();
        baker.Add<AmmunitionData>();
        baker.Add<RotationBufferData>();
        baker.Add<NetworkRotationInput>();
        baker.Add<NetworkRotationOutput>();
        baker.Add<TargetData>();
        baker.Add<TargetWeaponDirectionData>();
        baker.Add<VisibilityShotFeeData>();
        baker.Add(new WeaponCameraData { FovMult = FovMult });
        if (CanUnderwaterFire)
            baker.Add<UnderwaterFireTag>();
    }
}

/// <summary>A weapon whose kind is marked by a component.</summary>
public abstract class BaseWeaponAuthoring<TKind> : BaseWeaponAuthoring where TKind : struct, IComponent
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<TKind>();
    }
}

/// <summary>A gun.</summary>
public class TurretAuthoring : BaseWeaponAuthoring<TurretTag>
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<BallisticTag>();
        baker.Add<TurretDispersionData>();
        baker.Add<ShootDispersionData>();
        baker.Add<RotationDispersionData>();
    }
}

/// <summary>A gun whose kind is marked by a further component.</summary>
public abstract class TurretAuthoring<TKind> : TurretAuthoring where TKind : struct, IComponent
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<TKind>();
    }
}

public sealed class MachinegunAuthoring : TurretAuthoring<MachinegunTag>;

public sealed class FlamethrowerAuthoring : TurretAuthoring<FlamethrowerTag>;

public sealed class MortarAuthoring : TurretAuthoring<MortarTag>;

/// <summary>A launcher of guided torpedoes.</summary>
public sealed class TorpedoLauncherAuthoring : BaseWeaponAuthoring<TorpedoLauncherTag>;

/// <summary>A launcher of torpedo spreads; its socket gives it a sector, and its stats the width of the spread.</summary>
public sealed class UnguidedTorpedoLauncherAuthoring : BaseWeaponAuthoring<UnguidedTorpedoLauncherTag>
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<ShootSectorData>();
        baker.Add(new SectorRestrictionData { ActiveSectorId = -1 });
    }
}

/// <summary>A mine layer.</summary>
public sealed class NavalMineAuthoring : BaseWeaponAuthoring<NavalMineTag>;

/// <summary>A bomb bay.</summary>
public sealed class AirbombAuthoring : BaseWeaponAuthoring<AirbombTag>
{
    /// <summary>A bomb leaves with this multiple of its aircraft's speed.</summary>
    public float SpeedMultiplier = 2;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new SpeedData { Speed = SpeedMultiplier });
    }
}

/// <summary>The charge that turns a drone into a missile.</summary>
public sealed class KamikazeLauncherAuthoring : BaseWeaponAuthoring<KamikazeLauncherTag>
{
    public float Damage = 100;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new DamageData { Damage = Damage });
    }
}

public sealed class RocketLauncherAuthoring : BaseWeaponAuthoring<RocketLauncherTag>
{
    /// <summary>Seconds between the shot and the rocket's first move.</summary>
    public float RocketDelay;

    public RocketLaunchType LaunchType;
    public float MortarStartMaxPosition;
    public bool HeavyRocket;
    public float HeavyRocketDetonationHeight;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new ProjectileDelayMovementData { DelayTicks = RocketDelay.SecondsToTicks() });
        baker.Add(new RocketLaunchData { LaunchType = LaunchType, MortarStartMaxPosition = MortarStartMaxPosition });
        if (HeavyRocket)
            baker.Add(new HeavyRocketData { DetonationHeight = HeavyRocketDetonationHeight });
    }
}
