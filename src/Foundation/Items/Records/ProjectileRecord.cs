using Zeph.Models.Shapes;

namespace Zeph.Items.Records;

/// <summary>One file of <c>content/Projectiles</c>: how a family of projectiles flies. Damage and range depend on the weapon.</summary>
[ContentKind("Projectile")]
public sealed class ProjectileRecord : DataAsset
{
    public const string Folder = "Projectiles";

    public required ProjectileKind Type { get; init; }
    public required ProjectileForm Model { get; init; }

    /// <summary>Metres per second; for a mortar's shell, the upward speed.</summary>
    public required float Speed { get; init; }

    public required ProjectileTargets CollidesWith { get; init; }

    /// <summary>The longest step of the projectile's simulation, in seconds.</summary>
    public required float MaxDeltaTime { get; init; }

    public float GravityFactor { get; init; }
    public float MaxWaterDive { get; init; } = 0.5f;

    /// <summary>How many seconds the shooter's own copy flies ahead.</summary>
    public float VirtualOffset { get; init; } = 0.5f;

    /// <summary>Required for rockets and torpedoes.</summary>
    public Guidance? Guidance { get; init; }

    /// <summary>Seconds before a mine can explode.</summary>
    public float HitDelay { get; init; }

    public bool PursueTarget { get; init; }

    /// <summary>The projectile can be seen and shot down.</summary>
    public bool Destroyable { get; init; }

    /// <summary>The projectile can be seen, but not shot down.</summary>
    public bool Visible { get; init; }

    public string Id => AssetName;
}

/// <summary>The ways in which a projectile can move.</summary>
public enum ProjectileKind
{
    Bullet,
    Mortar,
    Flamethrower,
    Airbomb,
    Rocket,
    Torpedo,
    UnguidedTorpedo,
    NavalMine,
}

/// <summary>What a projectile can hit.</summary>
[Flags]
public enum ProjectileTargets
{
    Projectile = 1,
    Ship = 2,
    Ground = 4,
    Helicopter = 8,
    Airplane = 16,
    LandingVehicle = 32,
}

/// <summary>The shape of a guided flight. A curve is the four control values of a Bézier curve, evenly spaced from start to end.</summary>
public sealed record Guidance
{
    public required float AccelerationTime { get; init; }
    public required Vector4 SpeedCurve { get; init; }
    public Vector4 HeightCurve { get; init; }
    public float HeightScale { get; init; }
    public Vector4 OffsetCurve { get; init; }
    public float OffsetScale { get; init; }
    public required float MinRotationSpeedDamping { get; init; }
    public required float MaxRotationSpeedDamping { get; init; }

    /// <summary>The share of the target's movement that a rocket compensates for.</summary>
    public float PredictionForce { get; init; }
}
