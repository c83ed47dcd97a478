/*
 * Runs through the registered effects for one camera; those the view shows write into the shared
 * batches through AddTo. Draw then publishes the gathered fires and flushes the batches that hold
 * anything. Batches and fires are reused, so one Draw must end before the next begins.
 */
namespace Vantor.Drawing.Effects;

/// <summary>Gathers all effects that a camera shows and draws them at once: first the ribbons, then the billboards.</summary>
sealed class EffectPass(Graphics graphics)
{
    static readonly ShaderId _NightLights = "_NightLightsIntensity";

    readonly FireLights _Fires = new();

    public BillboardBatch Billboards { get; } = new();
    public RibbonBatch Ribbons { get; } = new();

    Material BillboardMaterial => field ??= new Material("Billboard");
    Material RibbonMaterial => field ??= new Material("Ribbon");

    public void Draw(CommandList commands, CameraView view)
    {
        _Fires.Clear();
        Billboards.Begin(view, commands.Globals.GetFloat(_NightLights) > 0 ? _Fires : null);
        for (int i = 0; i < graphics.Effects.Count; i++)
        {
            var effect = graphics.Effects[i];
            // A failing effect is logged and the loop goes on, so the others still draw.
            try
            {
                if (view.Shows(effect.Object))
                    effect.AddTo(this, view);
            }
            catch (Exception exception)
            {
                Log.Once($"Drawing {effect}", exception);
            }
        }

        // Runs even without fires, so that a count of 0 replaces the previous one.
        _Fires.Publish(commands.Globals, view.Position);
        if (Ribbons.Count > 0)
            Ribbons.Flush(commands, RibbonMaterial);
        if (Billboards.Count == 0)
            return;
        BillboardMaterial.Set("_Puffs", NoiseTextures.Puffs);
        Billboards.Flush(commands, BillboardMaterial);
    }
}
