/*
 * Builds the passes that FrameGraph merges with others and sorts by event. DrawOpaques also
 * prepares the transparent pass that follows it, by setting its Reads. One film controller serves
 * two passes: Develop makes view.Target the developed picture, and Show brings that to the
 * camera's own target.
 */
using Vantor.Drawing.Effects;
using Vantor.Drawing.Post;

namespace Vantor.Drawing.Passes;

/// <summary>What every camera draws; sea, sky and rain add their own passes to these.</summary>
sealed class StandardPasses
{
    readonly Graphics _Graphics;
    readonly EffectPass _Effects;
    readonly DrawPass _Transparents;

    public StandardPasses(Graphics graphics)
    {
        _Graphics = graphics;
        _Effects = new EffectPass(graphics);
        _Transparents = new DrawPass("Transparents", PassEvent.Transparents, DrawTransparents);
        var film = new PostProcessController();
        All =
        [
            new DrawPass("Shadows", PassEvent.Shadows, new ShadowPass(graphics).Draw),
            new DrawPass("Opaques", PassEvent.Opaques, DrawOpaques),
            _Transparents,
            new DrawPass("Film", PassEvent.Film, film.Develop),
            new DrawPass("Output", PassEvent.Output, film.Show),
            new DrawPass("Debug lines", PassEvent.End, graphics.DebugLines.Draw),
        ];
    }

    public DrawPass[] All { get; }

    void DrawOpaques(CommandList commands, CameraView view)
    {
        view.DrawRenderers(commands, RendererFilter.Opaques());

        // The depth copy is requested only if there are effects to soften. This has to happen
        // before the transparent pass starts, as its Reads are looked up then.
        bool isSoft = view.Quality.ReadsDepth && _Graphics.Effects.Count > 0;
        _Transparents.Reads = isSoft ? CameraReads.Depth : CameraReads.Nothing;
        commands.SetKeyword("SOFT_EDGES", isSoft);
    }

    void DrawTransparents(CommandList commands, CameraView view)
    {
        // Effects are drawn between two ranges of queues: a material at 3000 comes before them,
        // one at 4000 or above after them.
        view.DrawRenderers(commands, new RendererFilter(ShaderPass.Forward, RenderQueue.FirstTransparent, RenderQueue.Overlay - 1));
        _Effects.Draw(commands, view);
        view.DrawRenderers(commands, new RendererFilter(ShaderPass.Forward, RenderQueue.Overlay, int.MaxValue));
    }
}
