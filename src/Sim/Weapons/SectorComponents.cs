namespace Zeph.Weapons;

/// <summary>A sector into which a pawn fires torpedo spreads: degrees from its heading, -180 to 180, wrapping through the stern.</summary>
public struct SectorData : IBufferElement
{
    public float StartAngle;
    public float FinishAngle;

    public readonly bool Contains(float bearing)
    {
        bool isPastStart = bearing > StartAngle;
        bool isBeforeFinish = bearing < FinishAngle;
        bool wrapsThroughStern = FinishAngle <= StartAngle;
        return wrapsThroughStern ? isPastStart || isBeforeFinish : isPastStart && isBeforeFinish;
    }
}

/// <summary>The sector that the crosshair is in, or -1.</summary>
public struct CurrentActiveSectorData : IComponent
{
    public int ActiveSectorId;
}

/// <summary>The level crosshair of torpedo spreads.</summary>
public struct SectorCrosshairData : IComponent
{
    public Vector3 Direction;
    public float RotationSpeed;
    public float TargetOffset;
}

/// <summary>Ties a weapon to one sector (-1 for none), which it may share with others.</summary>
public struct SectorRestrictionData : IComponent
{
    public int ActiveSectorId;
    public int IndexInSector;
    public int WeaponInSector;
}

/// <summary>The two widths, in degrees, to which a torpedo spread can be set.</summary>
public struct ShootSectorData : IComponent
{
    /// <summary>A second width counts only if it is greater than 0, and differs enough from the first to be seen.</summary>
    const float MinRange = 0.01f, MinDifference = 1;

    public float MainRange;
    public float AdditionalRange;
    public bool SelectAdditionalSector;
    public Vector3 CurrentSectorDirection;

    public readonly bool HasAdditionalRange => AdditionalRange > MinRange && MathF.Abs(AdditionalRange - MainRange) > MinDifference;

    public readonly float SectorRange => SelectAdditionalSector ? AdditionalRange : MainRange;
}

/// <summary>Request: this weapon changes to its other spread width.</summary>
public struct WeaponChangeSectorData : IComponent
{
    public Entity Entity;
}
