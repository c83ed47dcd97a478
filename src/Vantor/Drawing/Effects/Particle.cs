namespace Vantor.Drawing.Effects;

/// <summary>One particle of a <see cref="ParticleSystem"/>, in world space unless the system moves with its object.</summary>
public record struct Particle
{
    public Vector3 Position, Velocity;

    /// <summary>In degrees, and degrees a second.</summary>
    public float Rotation, Spin;
    public Color StartColor;
    public float StartSize;

    /// <summary>Seconds in all, and seconds left; at 0 or below the particle disappears.</summary>
    public float Lifetime, RemainingLifetime;

    /// <summary>Picks the particle's outline.</summary>
    public int Picture;
}

/// <summary>A random value for each particle; a plain number converts to a range that always gives it.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float value) => new(value, value);
    public static FloatRange operator *(FloatRange range, float factor) => new(range.Min * factor, range.Max * factor);

    public float Pick(ref SeededRandom random) => random.Range(Min, Max);
}

/// <summary>Many particles at once, at this time (in seconds) in every round.</summary>
public readonly record struct Burst(float Time, int Count);

public enum ParticleLook
{
    /// <summary>Lit by sun and sky; it burns when the system has a glow.</summary>
    Puff,

    /// <summary>Light that adds to what is behind it.</summary>
    Glow,

    /// <summary>Threads of water in the air, and bubbles under water.</summary>
    Spray,

    /// <summary>Torn plates that tumble.</summary>
    Shard,
}
