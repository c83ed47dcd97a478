namespace Vantor.Drawing.Post;

/// <summary>Blurs a picture. The stronger it is, the smaller the copy on which it works, so that a strong blur costs least.</summary>
public sealed class BlurModule() : PostProcessModule("Post/GaussianBlur")
{
    const int ReducePass = 0, AcrossPass = 1, UpPass = 2;

    /// <summary>Larger pictures are first reduced to this many rows, so that a blur is equally wide in all.</summary>
    const int MaxRows = 1080;

    readonly BlurKernel?[] _KernelCache = new BlurKernel?[BlurKernel.MaxRadius + 1];

    /// <summary>From 0, sharp, to 1.</summary>
    public float Intensity { get; set; }

    /// <summary>The size of the copy relative to the picture when the blur is strongest.</summary>
    public float MaxDownsample { get; init; } = 0.2f;
    public int MaxRadius { get; init; } = BlurKernel.MaxRadius;

    int Radius => (int)(Maths.Clamp01(Intensity) * MaxRadius);

    /// <summary>
    /// Returns the blurred picture, which is valid until the next call with the same targets; the source itself if the blur is too weak.
    /// </summary>
    public Texture ProcessImage(CommandList commands, RenderTargetPool targets, Texture source)
    {
        if (Radius == 0)
            return source;

        float scale = float.Lerp(MaxDownsample, 1, Maths.Square(1 - Maths.Clamp01(Intensity)));
        int rows = (int)(scale * Math.Min(source.Height, MaxRows)), columns = rows * source.Width / source.Height;
        RenderTarget Copy(int index) => targets.Get("Blur", columns, rows, TextureFormat.RgbaHalf, index: index);

        var kernel = GetKernel(Radius);
        RenderMaterial.Set("_Iterations", kernel.Iterations);
        RenderMaterial.Set("_Weight", kernel.Weights);
        RenderMaterial.Set("_Offset", kernel.Offsets);
        commands.Blit(source, Copy(0), RenderMaterial, ReducePass);
        commands.Blit(Copy(0).Texture, Copy(1), RenderMaterial, AcrossPass);
        commands.Blit(Copy(1).Texture, Copy(0), RenderMaterial, UpPass);
        return Copy(0).Texture;
    }

    BlurKernel GetKernel(int radius) => _KernelCache[radius] ??= BlurKernel.GenerateKernel(radius);
}
