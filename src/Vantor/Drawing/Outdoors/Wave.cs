namespace Vantor.Drawing.Outdoors;

/// <summary>One of the Gerstner waves that shape the sea and carry hulls. Include/Waves.glsl sums them in the same way.</summary>
/// <param name="Length">The wave number is 2 / Length, so crests lie pi times this apart.</param>
/// <param name="Speed">The phase runs by 2 pi Speed / Length a second.</param>
/// <param name="Steepness">How far the water also moves sideways, which sharpens the crests.</param>
/// <param name="Heading">Where it runs, in degrees from +z towards +x.</param>
public readonly record struct Wave(float Amplitude, float Length, float Speed, float Steepness, float Heading)
{
    public const int MaxCount = 6;

    /// <summary>Waves carry water sideways too: this many steps of this share find the water that ends up over a point.</summary>
    public const int CompensationSteps = 3;
    public const float CompensationShare = 0.8414f;

    /// <summary>A slot without length or height, which is skipped everywhere.</summary>
    internal bool IsEmpty => Length == 0 || Amplitude == 0;
    internal float Number => 2 / Length;

    public Vector3 Direction() => new(MathF.Sin(Heading * Maths.ToRadians), 0, MathF.Cos(Heading * Maths.ToRadians));

    /// <summary>The time-dependent part of the phase, reduced to one period so that it stays exact however long a battle lasts.</summary>
    internal float PhaseAt(double seconds) => (float)(Math.Tau * Speed / Length * seconds % Math.Tau);

    internal WaveMoment At(double seconds) => new(Direction(), Number, PhaseAt(seconds), Steepness / Number, Amplitude);
}

/// <summary>A wave at one moment, to be evaluated at many places.</summary>
readonly record struct WaveMoment(Vector3 Direction, float Number, float Phase, float Reach, float Amplitude)
{
    /// <summary>How far the wave moves the water that rests at a place.</summary>
    public Vector3 Offset(Vector3 rest)
    {
        var (sine, cosine) = MathF.SinCos(Vector3.Dot(Direction, rest) * Number - Phase);
        return (Direction * (Reach * cosine)).WithY(Amplitude * sine);
    }
}
