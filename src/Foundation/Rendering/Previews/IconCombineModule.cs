using Vantor.Drawing;
using Vantor.Drawing.Post;

namespace Quill.Rendering.Previews;

/// <summary>Develops the studio's light into a picture, with a soft glow around the thing that lifts dark hulls off a dark card.</summary>
public sealed class IconCombineModule() : PostProcessModule("Studio/ItemPreviewCombine")
{
    /// <param name="blurred">The light after blurring.</param>
    public void ProcessImage(
        CommandList commands, RenderTarget destination, Texture light, Texture blurred, PreviewConfig config, bool fadesAtSides)
    {
        RenderMaterial.Set("_BlurTex", blurred);
        RenderMaterial.Set("_Exposure", config.Exposure);
        RenderMaterial.Set("_OutlineColor", config.OutlineColor);
        RenderMaterial.Set("_FadesAtSides", fadesAtSides ? 1 : 0);
        commands.Blit(light, destination, RenderMaterial);
    }
}
