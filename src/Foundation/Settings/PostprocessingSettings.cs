namespace Quill.Settings;

/// <summary>The switches of the steps that a picture passes through. No screen shows them; developers find them in the overlay.</summary>
public static class PostprocessingSettings
{
    public const string PostprocessingSupported = "PostprocessingSupported";
    public const string LensFlareSupported = "LensFlareSupported";
    public const string HaloSupported = "HaloSupported";
    public const string BloomSupported = "BloomSupported";
    public const string BlurSupported = "BlurSupported";

    /// <summary>The shadows that the sun throws.</summary>
    public const string ShadowsBufferSupported = "ShadowsBufferSupported";
    public const string FogSupported = "FogSupported";

    /// <summary>Haze takes the colour of the sky behind it.</summary>
    public const string TextureFogSupported = "TextureFogSupported";
}

public static class InstancingSettings
{
    /// <summary>Rain, snow and motes: small things that are drawn by the thousand.</summary>
    public const string InstancingSupported = "InstancingSupported";
}
