namespace Zeph.Presentation;

/// <summary>The effect of one kind of hit; it is turned to the surface that was hit unless it ignores rotation.</summary>
public sealed record WeaponHitEffectData(string EffectName, bool IgnoreRotation = false, float Scale = 1);

/// <summary>The sound of one kind of hit.</summary>
public sealed record SoundHitEffectData(string EffectName);

/// <summary>How the hits of one weapon look and sound. What is left empty is neither shown nor heard.</summary>
public readonly record struct WeaponHitEffectState
{
    public WeaponHitEffectData? EnemyHitEffect { get; init; }
    /// <summary>For a hit that detonates the target's ammunition.</summary>
    public WeaponHitEffectData? EnemyCritHitEffect { get; init; }
    public WeaponHitEffectData? EnemyRicochetHitEffect { get; init; }
    public WeaponHitEffectData? GroundHitEffect { get; init; }
    public WeaponHitEffectData? WaterHitEffect { get; init; }
    public SoundHitEffectData? SoundEnemyHitEffect { get; init; }
    public SoundHitEffectData? SoundEnemyCritHitEffect { get; init; }
    public SoundHitEffectData? SoundGroundHitEffect { get; init; }
    /// <summary>Unlike the other two for under water, it does not fall back to the sound above.</summary>
    public SoundHitEffectData? SoundUnderwaterEnemyHitEffect { get; init; }
    public SoundHitEffectData? SoundUnderwaterEnemyCritHitEffect { get; init; }
    public SoundHitEffectData? SoundUnderwaterGroundHitEffect { get; init; }
    public SoundHitEffectData? SoundWaterHitEffect { get; init; }
}
