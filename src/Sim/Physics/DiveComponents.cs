namespace Zeph.Physics;

/// <summary>A submarine dives by making itself heavier.</summary>
public struct ShipDiveData : IComponent
{
    /// <summary>The height below which a hull counts as under water.</summary>
    public const float UnderWaterLevel = -1;

    /// <summary>The body's mass at the surface.</summary>
    public float OriginMass;

    public float DiveMassCoeff;

    /// <summary>Runs after each change of depth and blocks the next.</summary>
    public TimerData Timer;

    public bool Dive;
    public bool IsUnderWater;
}

/// <summary>A submarine's air: used at <c>Rate</c> a second under water, refilled at <c>Recovery</c> above it.</summary>
public struct OxygenData : IComponent
{
    public float OxygenMax;
    public float CurrentOxygen;
    public float Rate;
    public float Recovery;
}

/// <summary>Diving is locked.</summary>
public struct LockDiveTag : IComponent, IEnableable;

/// <summary>Remembers which of the two dive sounds was played last.</summary>
public struct DiveSoundTag : IComponent, IEnableable;
