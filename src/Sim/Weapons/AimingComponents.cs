namespace Zeph.Weapons;

/// <summary>What a weapon, group or pawn aims at.</summary>
public struct TargetData : IComponent
{
    [LocalOnly] public Entity Target;
    public Vector3 TargetPosition;

    /// <summary>The world's origin stands for no point at all.</summary>
    public readonly bool HasPosition => TargetPosition != Vector3.Zero;
}

/// <summary>The direction that rotation and elevation turn toward.</summary>
public struct TargetWeaponDirectionData : IComponent
{
    public Vector3 Direction;
}

/// <summary>Rotation and elevation have reached that direction.</summary>
[LocalOnly]
public struct AimData : IComponent
{
    public bool Aimed;
}

/// <summary>Between which distances a weapon fires.</summary>
public struct WeaponRangeData : IComponent
{
    public float MinRange;
    public float MaxRange;

    public readonly bool Covers(float distance) => distance >= MinRange && distance <= MaxRange;
}

/// <summary>A weapon's traverse, in degrees.</summary>
public struct RotationData : IComponent
{
    public Entity RotationRoot;

    /// <summary>The whole arc; 360 or more is unlimited.</summary>
    public float RotationRange;

    public float RotationSpeed;
    public float CurrentRotationAngle;
    [LocalOnly] public float AimRotationAngle;

    /// <summary>The weapon holds its fire until this axis is on target.</summary>
    public bool CheckAimed;

    public bool IsMoved;

    /// <summary>Seconds for which another client's turret counts as turning unless it gets a new angle.</summary>
    public float RemoteTurnTime;

    /// <param name="bearing">Degrees from the mount's forward, -180 to 180.</param>
    public readonly bool Covers(float bearing) => MathF.Abs(bearing) <= RotationRange / 2;
}

/// <summary>A weapon's elevation, in degrees.</summary>
public struct ElevationData : IComponent
{
    public float MinAngle;
    public float MaxAngle;
    public float ElevationSpeed;
    public float CurrentAngle;
    public Entity ElevationRoot;
    public bool CheckAimed;
}

/// <summary>The rotations that a weapon's view shows.</summary>
public struct WeaponViewRotationData : IComponent
{
    public Quaternion Rotation;
    public Quaternion Elevation;
}

/// <summary>The place on the pawn's view under which the weapon's view hangs.</summary>
public struct WeaponPositionSlotData : IComponent
{
    public int SlotId;
}

/// <summary>The weapon has its target locked.</summary>
[LocalOnly]
public struct WeaponTargetLockTag : IComponent, IEnableable;

/// <summary>The target that a rocket launcher holds on to while its lock decays.</summary>
[LocalOnly]
public struct WeaponTargetSlowUnlockData : IComponent
{
    public Entity LastTarget;
}

/// <summary>Multiplies the camera's field of view while the weapon is selected.</summary>
public struct WeaponCameraData : IComponent
{
    public float FovMult;
}

/// <summary>The angles from which the hangar's camera looks at this socket.</summary>
public struct SocketCameraData : IComponent
{
    public float AngleX;
    public float AngleY;
}

/// <summary>The crosshair of a weapon or group.</summary>
public struct CrosshairTypeData : IComponent
{
    public CrosshairType Crosshair;
}

/// <summary>The crosshair to go back to after a landing.</summary>
[LocalOnly]
public struct ChangedCrosshairData : IComponent
{
    public CrosshairType SavedCrosshairType;
}

/// <summary>The line along a hull that guns aim at.</summary>
public struct AimRailData : IComponent
{
    public Entity Start;
    public Entity End;
    public Vector3 LocalMidPoint;
    public float Length;
}

/// <summary>How far a turret scatters: shots and turning fill a buffer that cools off.</summary>
public struct TurretDispersionData : IComponent
{
    public float Buffer;
    public float CoolingCoeff;
    public float NewValue;
    public float MinHorizontalDispersion;
    public float MaxHorizontalDispersion;

    /// <summary>Vertical spread as a share of the horizontal.</summary>
    public const float DispersionAspectRatio = 0.5f;

    /// <summary>The buffer never cools to 0, so up to this it counts as cold.</summary>
    const float ColdBuffer = 0.05f;

    public readonly float DispersionFraction => Maths.Clamp01(Buffer - ColdBuffer);
}

/// <summary>What one shot adds to the dispersion buffer.</summary>
public struct ShootDispersionData : IComponent
{
    public float ShootDispersionBufferIncrement;
    public bool HasShoot;
}

/// <summary>What one degree of turning adds to the dispersion buffer.</summary>
public struct RotationDispersionData : IComponent
{
    public float PreviousRotationAngle;
    public float TurnDispersionBufferIncrement;
}
