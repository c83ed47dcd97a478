namespace Vantor.Drawing.Outdoors;

/// <summary>Everything that changes with the weather and the time of day: one file of content/Weather. Colours are linear.</summary>
[ContentKind]
public sealed class Mood : DataAsset
{
    public SkyLook Sky { get; init; } = new();
    public WaterLook Water { get; init; } = new();
    public Wave[] Waves { get; init; } = [];

    /// <summary>Metres at which haze has replaced about two thirds of an object's colour.</summary>
    public float FogDistance { get; init; } = 750;

    /// <summary>From 0, dry, to 1.</summary>
    public float Rain { get; init; }

    /// <summary>The flakes in the air, and how white land and roofs are, both from 0 to 1.</summary>
    public float Snow { get; init; }

    /// <inheritdoc cref="Snow"/>
    public float SnowCover { get; init; }

    /// <summary>From 0 by day to 1: how brightly windows and lamps shine, and whether fires light what is near them.</summary>
    public float NightLights { get; init; }

    /// <summary>Metres a second; it carries smoke and slants the rain.</summary>
    public Vector3 Wind { get; init; }
    public PostEffects Picture { get; init; } = new();

    /// <summary>A missing or broken file is logged once and gives a plain, calm day.</summary>
    public static Mood Load(string name)
    {
        try
        {
            return Resources.Require<Mood>("Weather/" + name);
        }
        catch (PlainException exception)
        {
            Log.Error(exception.Message);
            return new Mood();
        }
    }

    public override void OnLoaded()
    {
        if (Waves.Length > Wave.MaxCount)
            throw new PlainException($"has {Waves.Length} waves; the sea carries {Wave.MaxCount}");
        if (Waves.Sum(wave => wave.Steepness) >= 1)
            throw new PlainException("the waves' steepnesses must sum to less than 1, or crests loop");
        if (FogDistance <= 0)
            throw new PlainException("fogDistance must be more than 0");
    }
}

/// <summary>What the picture of the sky is made from; equal looks share one picture.</summary>
public sealed record SkyLook
{
    /// <summary>Degrees above the horizon.</summary>
    public float SunHeight { get; init; } = 42;

    /// <summary>Degrees from +z towards +x.</summary>
    public float SunHeading { get; init; } = 220;
    public float SunIntensity { get; init; } = 20;

    /// <summary>A factor on all light from the sky. At night the moon takes the sun's place.</summary>
    public Vector3 Tint { get; init; } = Vector3.One;

    /// <summary>How brightly the stars shine, 0 to 1.</summary>
    public float Stars { get; init; }

    /// <summary>Dust and damp in the air; 1 on an ordinary day.</summary>
    public float Haze { get; init; } = 1;
    public float CloudCover { get; init; } = 0.37f;
    public float CloudDensity { get; init; } = 1;

    /// <summary>How dark the clouds' undersides are, 0 to 1.</summary>
    public float CloudDarkness { get; init; }

    /// <summary>Moves the clouds about without changing their kind.</summary>
    public Vector3 CloudShift { get; init; }

    /// <summary>Thin, high clouds, 0 to 1.</summary>
    public float Streaks { get; init; } = 0.5f;

    /// <summary>How far a closed layer hides sun and blue, 0 to 1.</summary>
    public float Overcast { get; init; }
    public Vector3 OvercastTint { get; init; } = new(0.55f, 0.6f, 0.66f);

    internal Vector3 TowardsSun => Rotations.Euler(-SunHeight, SunHeading, 0).Forward();
}

public sealed record WaterLook
{
    public Vector3 Deep { get; init; } = new(0.004f, 0.028f, 0.055f);

    /// <summary>The light inside crests, churned water and the sea seen from within.</summary>
    public Vector3 Scatter { get; init; } = new(0.01f, 0.13f, 0.15f);
    public Vector3 Shallow { get; init; } = new(0.05f, 0.32f, 0.3f);

    /// <summary>The strength of ripples too fine for the waves; 1 in a breeze.</summary>
    public float Ripples { get; init; } = 1;

    /// <summary>0 to 1.</summary>
    public float Whitecaps { get; init; } = 0.35f;

    /// <summary>The path of the sun on the water; near 0 when clouds hide its disc.</summary>
    public float Glitter { get; init; } = 1;
}
