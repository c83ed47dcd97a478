namespace Vantor.Drawing;

/// <summary>What one of the four graphics levels draws. The lowest runs without a graphics card.</summary>
public sealed record Quality
{
    public const int MaxLevel = 3;

    static readonly Quality[] _Levels =
    [
        new() { Level = 0, Scale = 0.6f, DetailDistance = 32, EffectDensity = 0.5f, SeaCells = 32, SkyWidth = 2048 },
        new()
        {
            Level = 1, Scale = 0.85f, DetailDistance = 45, EffectDensity = 0.7f, SeaCells = 32, SkyWidth = 2048,
            ShadowSize = 1024, FineSea = true, ReadsDepth = true,
        },
        new()
        {
            Level = 2, Scale = 1, DetailDistance = 70, EffectDensity = 1, SeaCells = 32, SkyWidth = 4096,
            ShadowSize = 2048, FineSea = true, Mirror = true, Bloom = true, ReadsDepth = true,
        },
        new()
        {
            Level = 3, Scale = 1.5f, DetailDistance = 120, EffectDensity = 1, SeaCells = 48, SkyWidth = 6144,
            ShadowSize = 2048, FineSea = true, Mirror = true, Bloom = true, ReadsDepth = true,
        },
    ];

    public int Level { get; private init; }

    /// <summary>The size of the world's picture relative to the window; above 1 it smooths masts and railings.</summary>
    public float Scale { get; init; }

    /// <summary>Metres up to which renderers show their full mesh, under a lens of 50 degrees.</summary>
    public float DetailDistance { get; init; }

    /// <summary>The share of their particles that effects emit.</summary>
    public float EffectDensity { get; init; }

    /// <summary>The side of each of the two shadow maps; 0 for no shadows.</summary>
    public int ShadowSize { get; init; }

    /// <summary>Whether pictures have lens effects: bloom, blur, vignette, colour fringe and wobble.</summary>
    public bool PostProcessing { get; init; } = true;
    public bool Bloom { get; init; }
    public bool Blur { get; init; } = true;

    /// <summary>Whether the air is full of rain, snow or motes, which are drawn by the thousand.</summary>
    public bool Instancing { get; init; } = true;
    public bool Mirror { get; init; }

    /// <summary>Whether the water is transparent, and smoke has soft edges at hulls.</summary>
    public bool ReadsDepth { get; init; }
    public bool FineSea { get; init; }

    /// <summary>Cells from the middle of each ring of the sea's grid to its edge.</summary>
    public int SeaCells { get; init; }
    public int SkyWidth { get; init; }

    /// <summary>False for the keyword of an effect that this level switches off.</summary>
    public bool Uses(string keyword) => keyword switch
    {
        "SHADOWS" => ShadowSize > 0,
        "SOFT_EDGES" or "CLEAR" => ReadsDepth,
        "FINE" => FineSea,
        "MIRROR" => Mirror,
        "BLOOM" => Bloom,
        _ => true,
    };

    /// <summary>Levels outside 0 to 3 give the nearest one.</summary>
    public static Quality Of(int level) => _Levels[Math.Clamp(level, 0, MaxLevel)];
}
