using Vantor.Drawing;

namespace Zeph.Rendering.Passes;

/// <summary>
/// Draws whatever has the shader "Outline" into a separate picture, and lays that over the world: a dim body with a bright line around it.
/// </summary>
public sealed class OutlineBuffer
{
    /// <summary>The most rows of that picture; more would make no visible difference.</summary>
    const int MaxRows = 1080;

    static readonly RendererFilter _Outlined = new("Outline", 0, int.MaxValue);

    public DrawPass Pass => new("Outlines", PassEvent.AfterTransparents, Draw);

    Material Line => field ??= new Material("OutlineLine");

    void Draw(CommandList commands, CameraView view)
    {
        if (!view.Sees(_Outlined))
            return;
        int rows = Math.Min(view.Height, MaxRows);
        var buffer = view.Targets.Get("Outlines", rows * view.Width / view.Height, rows, TextureFormat.Rgba8, withDepth: true);
        commands.SetTarget(buffer);
        commands.Clear(Color.Clear);
        view.DrawRenderers(commands, _Outlined);
        commands.Blit(buffer.Texture, view.Target, Line);
    }
}
