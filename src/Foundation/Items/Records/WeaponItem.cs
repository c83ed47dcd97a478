using Zeph.Items.Stats;
using Zeph.Models.Shapes;

namespace Zeph.Items.Records;

/// <summary>A weapon of a ship or of a unit.</summary>
[ContentKind("Weapon")]
public sealed class WeaponItem : Item
{
    public required WeaponConfig Stats { get; init; }
    public required WeaponMechanism Mechanism { get; init; }

    /// <summary>The shape of the model; each of its barrels is a muzzle.</summary>
    public required WeaponLook Model { get; init; }

    public override void OnLoaded() => Stats.Id = Id;
}

/// <summary>The ways in which a weapon can work.</summary>
public enum WeaponKind
{
    Turret,
    Machinegun,
    Mortar,
    Flamethrower,
    RocketLauncher,
    TorpedoLauncher,
    UnguidedTorpedoLauncher,
    NavalMine,
    Airbomb,
    KamikazeLauncher,
}

/// <summary>The properties of a weapon that no upgrade changes.</summary>
public sealed record WeaponMechanism
{
    public required WeaponKind Type { get; init; }

    /// <summary>A file of <c>content/Projectiles</c>; only a kamikaze charge has none.</summary>
    public string? Projectile { get; init; }

    public CrosshairType Crosshair { get; init; }

    /// <summary>Lowest and highest elevation in degrees; null for a weapon that does not turn.</summary>
    public Vector2? Elevation { get; init; }

    public float FovMult { get; init; } = 1;
    public bool CanUnderwaterFire { get; init; }

    /// <summary>The weapon automatically aims ahead of a moving target.</summary>
    public bool LeadShooting { get; init; }

    /// <summary>Only an ability can fire it.</summary>
    public bool Hidden { get; init; }

    public RocketLaunchType LaunchType { get; init; }

    /// <summary>How high a rocket is thrown before its motor lights.</summary>
    public float MortarStartMaxPosition { get; init; }

    /// <summary>Seconds from the shot until its motor lights.</summary>
    public float RocketDelay { get; init; }

    /// <summary>Set only for launchers of heavy rockets, which fly to a position and explode at this height.</summary>
    public float? HeavyRocketDetonationHeight { get; init; }
}
