namespace Zeph.Abilities;

/// <summary>What smoke, fire and flooding do, whichever ability or weapon has caused them.</summary>
[ContentKind]
public sealed class LastingEffects : DataAsset
{
    public const string Path = "Config/LastingEffects";

    public static LastingEffects Shipped => ContentFiles.Shipped.Read<LastingEffects>(Path);

    public required SmokeNumbers Smoke { get; init; }
    public required FireNumbers Fire { get; init; }
    public required FloodingNumbers Flooding { get; init; }
}

/// <summary>A screen is a row of puffs, whose size is their radius in metres.</summary>
/// <param name="PuffSpacing">The share of a puff's size that the ship moves before it drops the next.</param>
public sealed record SmokeNumbers(float PuffSize, float PuffSeconds, float PuffSpacing);

/// <summary>Each second a fire takes this share of full health.</summary>
public sealed record FireNumbers(float DamageShare);

/// <summary>Flooding takes health as a fire does, and leaves the engine a share of its power.</summary>
public sealed record FloodingNumbers(float DamageShare, float EnginePowerShare);
