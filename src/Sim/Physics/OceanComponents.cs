namespace Zeph.Physics;

/// <summary>Singleton: the scales that were applied to the sea's waves.</summary>
public struct Ocean : IComponent
{
    public float AmplitudeScale;
    public float LengthScale;
    public float SpeedScale;
    public float SteepnessScale;
}

/// <summary>One Gerstner wave of the sea.</summary>
public struct WaveDriver : IBufferElement
{
    public float Amplitude;
    public float Length;
    public float Speed;
    public float Steepness;
    public Vector3 Direction;
}

/// <summary>What a sample of the sea works out.</summary>
public record struct OceanSampleOptions
{
    /// <summary>Corrects the point for the waves' sideways displacement.</summary>
    public bool CompensatePlanarOffset;

    public bool SamplePosition;
    public bool SampleVelocity;
    public bool SampleNormal;

    public static OceanSampleOptions All => PrecisePosition with { SampleVelocity = true, SampleNormal = true };

    public static OceanSampleOptions RawPosition => new() { SamplePosition = true };

    public static OceanSampleOptions PrecisePosition => RawPosition with { CompensatePlanarOffset = true };
}

/// <summary>A point of the sea's surface.</summary>
public struct OceanSampleResult
{
    public Vector3 Position;
    public Vector3 Velocity;
    public Vector3 Normal;
}

/// <summary>Samples the sea at the entity's position once a frame.</summary>
public struct OceanSampler : IComponent
{
    public OceanSampleOptions Options;
    public OceanSampleResult Result;
}
