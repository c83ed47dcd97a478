namespace Vantor.Drawing;

/// <summary>The values of <see cref="PostSettings"/> that a volume sets; those left empty keep the values of the volumes below.</summary>
public sealed record PostEffects
{
    public float? Exposure { get; set; }
    public Vector3? Gain { get; set; }
    public Vector3? Lift { get; set; }
    public float? Saturation { get; set; }
    public float? Contrast { get; set; }
    public float? Bloom { get; set; }
    public float? Vignette { get; set; }
    public Vector3? VignetteColor { get; set; }
    public float? Blur { get; set; }
    public float? LensDistortion { get; set; }
    public float? ColorFringe { get; set; }
    public float? Wobble { get; set; }
}

/// <summary>How the light of the world becomes the picture on the screen.</summary>
public record struct PostSettings()
{
    public float Exposure = 0.46f;

    /// <summary>Multiplies the light; the lift is added to the finished colour.</summary>
    public Vector3 Gain = Vector3.One, Lift;
    public float Saturation = 1, Contrast = 1;

    /// <summary>The share of bright light that spills over; about 0.06.</summary>
    public float Bloom;

    /// <summary>How far the corners turn into the vignette's colour, 0 to 1.</summary>
    public float Vignette;
    public Vector3 VignetteColor;

    /// <summary>From sharp at 0 to frosted glass at 1.</summary>
    public float Blur;

    /// <summary>A positive value bulges the middle, as a telescope does. Marks of the interface do not bend with it.</summary>
    public float LensDistortion;

    /// <summary>How far red and blue separate towards the corners; 0 to 1.</summary>
    public float ColorFringe;

    /// <summary>How much the picture wobbles, as under water; 0 to 1.</summary>
    public float Wobble;

    internal static PostSettings Blend(List<PostVolume> volumes, bool withLensEffects)
    {
        var all = new PostSettings();
        foreach (var volume in volumes)
            all.Add(volume.Effects, Maths.Clamp01(volume.Weight));
        return withLensEffects ? all : all with { Bloom = 0, Vignette = 0, Blur = 0, LensDistortion = 0, ColorFringe = 0, Wobble = 0 };
    }

    void Add(PostEffects effects, float weight)
    {
        Move(ref Exposure, effects.Exposure);
        Move(ref Saturation, effects.Saturation);
        Move(ref Contrast, effects.Contrast);
        Move(ref Bloom, effects.Bloom);
        Move(ref Vignette, effects.Vignette);
        Move(ref Blur, effects.Blur);
        Move(ref LensDistortion, effects.LensDistortion);
        Move(ref ColorFringe, effects.ColorFringe);
        Move(ref Wobble, effects.Wobble);
        Gain = Vector3.Lerp(Gain, effects.Gain ?? Gain, weight);
        Lift = Vector3.Lerp(Lift, effects.Lift ?? Lift, weight);
        VignetteColor = Vector3.Lerp(VignetteColor, effects.VignetteColor ?? VignetteColor, weight);

        void Move(ref float value, float? target) => value = float.Lerp(value, target ?? value, weight);
    }
}
