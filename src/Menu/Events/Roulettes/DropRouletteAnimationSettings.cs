namespace Zeph.Events.Roulettes;

/// <summary>How long a light fades in, stays and fades out, in seconds.</summary>
public readonly record struct LightTimes(float FadeIn, float Hold, float FadeOut);

/// <summary>How a roulette spins, in seconds. The blue light runs from prize to prize; the yellow one marks a win.</summary>
[ContentKind]
public sealed class DropRouletteAnimationSettings : DataAsset
{
    public required float BlueLightIntoInterpolationDuration { get; init; }
    public required float BlueLightOutInterpolationDuration { get; init; }

    /// <summary>One step at full speed, and the pause after a win that is not the last.</summary>
    public required float BlueLightDelay { get; init; }

    /// <summary>One step for a player who skips.</summary>
    public required float BlueLightSkipTime { get; init; }

    public required float YellowLightIntoInterpolationDuration { get; init; }
    public required float YellowLightOutInterpolationDuration { get; init; }

    /// <summary>From a win until its counter changes.</summary>
    public required float YellowUpdateViewDelay { get; init; }

    /// <summary>From that change until the light of the win fades.</summary>
    public required float YellowLightDelay { get; init; }

    /// <summary>The laps before the first win.</summary>
    public int EmptyRotationCount { get; init; } = 1;

    /// <summary>Maps the completed share of the last stretch to the slowness of a step, both from 0 to 1.</summary>
    public required Curve SlowdownCurve { get; init; }

    public required float TheSlowestDelay { get; init; }

    public LightTimes Landing =>
        new(YellowLightIntoInterpolationDuration, YellowUpdateViewDelay + YellowLightDelay, YellowLightOutInterpolationDuration);

    public LightTimes Skipping => new(BlueLightSkipTime, BlueLightSkipTime, BlueLightSkipTime);

    public LightTimes Running(float slowdown) => new(
        BlueLightIntoInterpolationDuration, float.Lerp(BlueLightDelay, TheSlowestDelay, SlowdownCurve.Evaluate(slowdown)),
        BlueLightOutInterpolationDuration);
}
