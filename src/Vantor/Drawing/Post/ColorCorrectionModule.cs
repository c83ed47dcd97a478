namespace Vantor.Drawing.Post;

/// <summary>The film: turns light into screen colours with exposure, grade and lens, and lays bloom over them.</summary>
public sealed class ColorCorrectionModule() : PostProcessModule("Post/Film")
{
    /// <param name="bloom">Null for none.</param>
    public void ProcessImage(CommandList commands, RenderTarget destination, Texture light, Texture? bloom, in PostSettings look)
    {
        RenderMaterial.SetKeyword("BLOOM", bloom is not null);
        RenderMaterial.SetKeyword("LENS", look.LensDistortion != 0 || look.ColorFringe != 0 || look.Wobble != 0);
        RenderMaterial.Set("_BloomLight", bloom);
        RenderMaterial.Set("_Gain", look.Gain * look.Exposure);
        RenderMaterial.Set("_Lift", look.Lift);
        RenderMaterial.Set("_Grade", new Vector3(look.Saturation, look.Contrast, look.Bloom));
        RenderMaterial.Set("_Vignette", new Vector4(look.VignetteColor, look.Vignette));
        RenderMaterial.Set("_LensEffects", new Vector3(look.LensDistortion, look.ColorFringe, look.Wobble));
        commands.Blit(light, destination, RenderMaterial);
    }
}
