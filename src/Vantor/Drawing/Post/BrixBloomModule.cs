namespace Vantor.Drawing.Post;

/// <summary>The light that spills over from what is bright: the picture is halved several times, and added up on the way back.</summary>
public sealed class BrixBloomModule() : PostProcessModule("Post/Bloom")
{
    const int ReducePass = 0, HalvePass = 1, AddPass = 2;
    const int Steps = 5;

    /// <summary>The bloom starts from this many rows, so that the glow is equally wide in every picture.</summary>
    const int MaxRows = 540;

    public Texture ProcessImage(CommandList commands, RenderTargetPool targets, Texture source)
    {
        int rows = Math.Min(MaxRows, source.Height / 2), columns = rows * source.Width / source.Height;
        commands.Blit(source, Step(0), RenderMaterial, ReducePass);
        for (int i = 1; i < Steps; i++)
            commands.Blit(Step(i - 1).Texture, Step(i), RenderMaterial, HalvePass);
        for (int i = Steps - 1; i > 0; i--)
            commands.Blit(Step(i).Texture, Step(i - 1), RenderMaterial, AddPass);
        return Step(0).Texture;

        RenderTarget Step(int i) => targets.Get("Bloom", columns >> i, rows >> i, TextureFormat.RgbaHalf, index: i);
    }
}
