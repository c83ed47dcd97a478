namespace Zeph.Physics;

/// <summary>The waves that carry the hulls, as a file of <c>content/Config/Seas</c> gives them.</summary>
[ContentKind]
public sealed class SeaState : DataAsset
{
    /// <summary>The path of the sea of an ordinary day.</summary>
    public const string Moderate = "Config/Seas/Moderate";

    public required IReadOnlyList<SeaWave> Waves { get; init; }

    public override void OnLoaded()
    {
        if (Waves.Any(wave => wave.Amplitude <= 0 || wave.Length <= 0))
            throw new PlainException("waves: each needs an amplitude and a length above 0");
        if (Waves.Sum(wave => wave.Steepness) >= 1)
            throw new PlainException("waves: the surface folds over unless the steepnesses sum to less than 1");
    }
}

/// <summary>One wave: its crests are π lengths apart, and its heading is degrees from +z toward +x.</summary>
public sealed record SeaWave(float Amplitude, float Length, float Speed, float Steepness, float Heading);
