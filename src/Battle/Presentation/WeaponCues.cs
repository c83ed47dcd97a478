namespace Zeph.Presentation;

/// <summary>The effect and the sound of one kind of hit.</summary>
public sealed record HitCue(string? Vfx = null, string? Sfx = null);

/// <summary>How the weapons that fire some families of projectiles look and sound; what has no name is not played.</summary>
public sealed record WeaponCues
{
    public IReadOnlyList<string> Projectiles { get; init; } = [];

    public string? VfxName { get; init; }
    public string? UnderwaterShootVfx { get; init; }
    public string? CasingsVfx { get; init; }
    public string? OverwaterShootSfx { get; init; }
    public string? UnderwaterShootSfx { get; init; }
    public string? SfxRotate { get; init; }

    /// <summary>Its sound is one loop for a whole burst, with an end of its own, and none for each shot.</summary>
    public bool IsMachinegun { get; init; }
    public string? MachinegunEndShootSfx { get; init; }

    public HitCue EnemyHit { get; init; } = new();
    public HitCue EnemyCritHit { get; init; } = new();
    public HitCue GroundHit { get; init; } = new();
    public HitCue WaterHit { get; init; } = new();
    public string? RicochetVfx { get; init; }

    /// <summary>For every hit deep under water.</summary>
    public string? UnderwaterHitSfx { get; init; }

    /// <summary>These cues with the shots and the plain hit effects of another weapon.</summary>
    public WeaponCues FiringAs(WeaponCues source) => this with
    {
        VfxName = source.VfxName,
        UnderwaterShootVfx = source.UnderwaterShootVfx,
        OverwaterShootSfx = source.OverwaterShootSfx,
        UnderwaterShootSfx = source.UnderwaterShootSfx,
        EnemyHit = EnemyHit with { Vfx = source.EnemyHit.Vfx },
        GroundHit = GroundHit with { Vfx = source.GroundHit.Vfx },
        WaterHit = WaterHit with { Vfx = source.WaterHit.Vfx },
    };

    public WeaponHitEffectState HitEffects() => new()
    {
        EnemyHitEffect = Upright(EnemyHit.Vfx),
        EnemyCritHitEffect = Upright(EnemyCritHit.Vfx),
        EnemyRicochetHitEffect = RicochetVfx is null ? null : new WeaponHitEffectData(RicochetVfx),
        GroundHitEffect = Upright(GroundHit.Vfx),
        WaterHitEffect = Upright(WaterHit.Vfx),
        SoundEnemyHitEffect = Sound(EnemyHit.Sfx),
        SoundEnemyCritHitEffect = Sound(EnemyCritHit.Sfx),
        SoundGroundHitEffect = Sound(GroundHit.Sfx),
        SoundUnderwaterEnemyHitEffect = Sound(UnderwaterHitSfx ?? EnemyHit.Sfx),
        SoundUnderwaterEnemyCritHitEffect = Sound(UnderwaterHitSfx ?? EnemyCritHit.Sfx),
        SoundUnderwaterGroundHitEffect = Sound(UnderwaterHitSfx ?? GroundHit.Sfx),
        SoundWaterHitEffect = Sound(WaterHit.Sfx),
    };

    static WeaponHitEffectData? Upright(string? name) => name is null ? null : new(name, IgnoreRotation: true);

    static SoundHitEffectData? Sound(string? name) => name is null ? null : new(name);
}
