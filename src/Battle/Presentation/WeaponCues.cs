namespace Zeph.Presentation;

/// <summary>The effect and the sound of one kind of hit.</summary>
public sealed record HitCue(string? Vfx = null, string? Sfx = null, float Scale = 1);

/// <summary>How far a shot throws the barrels back, and for how long it shakes the camera of the player who fired it.</summary>
public sealed record RecoilCue(float Metres, float ShakeSeconds = 0);

/// <summary>How the weapons that fire some families of projectiles look and sound; cues without a name are not played.</summary>
public sealed record WeaponCues
{
    public IReadOnlyList<string> Projectiles { get; init; } = [];

    public string? VfxName { get; init; }
    public float VfxScale { get; init; } = 1;
    public string? UnderwaterShootVfx { get; init; }
    public string? CasingsVfx { get; init; }
    public string? OverwaterShootSfx { get; init; }
    public string? UnderwaterShootSfx { get; init; }
    public string? SfxRotate { get; init; }
    public RecoilCue? Recoil { get; init; }

    /// <summary>The roll of a big gun, which carries farther than its crack and takes its time to arrive.</summary>
    public string? ThunderSfx { get; init; }

    /// <summary>Whether a whole burst sounds as one loop, with an end of its own, instead of each shot by itself.</summary>
    public bool IsMachinegun { get; init; }
    public string? MachinegunEndShootSfx { get; init; }

    public HitCue EnemyHit { get; init; } = new();
    public HitCue EnemyCritHit { get; init; } = new();
    public HitCue GroundHit { get; init; } = new();
    public HitCue WaterHit { get; init; } = new();
    public string? RicochetVfx { get; init; }

    /// <summary>The sound of every hit deep under water.</summary>
    public string? UnderwaterHitSfx { get; init; }

    /// <summary>These cues, with the shots and the plain hit effects of another weapon.</summary>
    public WeaponCues FiringAs(WeaponCues source) => this with
    {
        VfxName = source.VfxName,
        VfxScale = source.VfxScale,
        ThunderSfx = source.ThunderSfx,
        UnderwaterShootVfx = source.UnderwaterShootVfx,
        OverwaterShootSfx = source.OverwaterShootSfx,
        UnderwaterShootSfx = source.UnderwaterShootSfx,
        EnemyHit = source.EnemyHit with { Sfx = EnemyHit.Sfx },
        GroundHit = source.GroundHit with { Sfx = GroundHit.Sfx },
        WaterHit = source.WaterHit with { Sfx = WaterHit.Sfx },
    };

    public WeaponHitEffectState HitEffects() => new()
    {
        EnemyHitEffect = Upright(EnemyHit),
        EnemyCritHitEffect = Upright(EnemyCritHit),
        EnemyRicochetHitEffect = RicochetVfx is null ? null : new WeaponHitEffectData(RicochetVfx),
        GroundHitEffect = Upright(GroundHit),
        WaterHitEffect = Upright(WaterHit),
        SoundEnemyHitEffect = Sound(EnemyHit.Sfx),
        SoundEnemyCritHitEffect = Sound(EnemyCritHit.Sfx),
        SoundGroundHitEffect = Sound(GroundHit.Sfx),
        SoundUnderwaterEnemyHitEffect = Sound(UnderwaterHitSfx ?? EnemyHit.Sfx),
        SoundUnderwaterEnemyCritHitEffect = Sound(UnderwaterHitSfx ?? EnemyCritHit.Sfx),
        SoundUnderwaterGroundHitEffect = Sound(UnderwaterHitSfx ?? GroundHit.Sfx),
        SoundWaterHitEffect = Sound(WaterHit.Sfx),
    };

    static WeaponHitEffectData? Upright(HitCue hit) => hit.Vfx is null ? null : new(hit.Vfx, IgnoreRotation: true, hit.Scale);

    static SoundHitEffectData? Sound(string? name) => name is null ? null : new(name);
}
