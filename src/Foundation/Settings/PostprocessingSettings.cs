namespace Quill.Settings;

/// <summary>The switches for the post-processing steps. No screen shows them; developers find them in the overlay.</summary>
public static class PostprocessingSettings
{
    public const string PostprocessingSupported = "PostprocessingSupported";
    public const string LensFlareSupported = "LensFlareSupported";
    public const string HaloSupported = "HaloSupported";
    public const string BloomSupported = "BloomSupported";
    public const string BlurSupported = "BlurSupported";

    /// <summary>The shadows cast by the sun.</summary>
    public const string ShadowsBufferSupported = "ShadowsBufferSupported";
    public const string FogSupported = "FogSupported";

    /// <summary>Haze takes the colour of the sky behind it.</summary>
    public const string TextureFogSupported = "TextureFogSupported";
}

public static class InstancingSettings
{
    /// <summary>Rain, snow and dust: small particles that are drawn by the thousand.</summary>
    public const string InstancingSupported = "InstancingSupported";
}
