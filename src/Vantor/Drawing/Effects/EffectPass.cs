namespace Vantor.Drawing.Effects;

/// <summary>Gathers all effects that a camera shows and draws them: ribbons first, then billboards, one draw a material.</summary>
sealed class EffectPass(Graphics graphics)
{
    static readonly ShaderId _NightLights = "_NightLightsIntensity";

    readonly Dictionary<Material, BillboardBatch> _Billboards = [];
    readonly Dictionary<Material, RibbonBatch> _Ribbons = [];
    readonly FireLights _Fires = new();
    bool _IsNight;

    Material SharedBillboards => field ??= new Material("Billboard");
    Material SharedRibbons => field ??= new Material("Ribbon");

    public BillboardBatch Billboards(Material? material, CameraView view)
    {
        var batch = BatchOf(_Billboards, material ?? SharedBillboards);
        batch.Aim(view, _IsNight ? _Fires : null);
        return batch;
    }

    public RibbonBatch Ribbons(Material? material) => BatchOf(_Ribbons, material ?? SharedRibbons);

    public void Draw(CommandList commands, CameraView view)
    {
        _Fires.Clear();
        _IsNight = commands.Globals.GetFloat(_NightLights) > 0;
        for (int i = 0; i < graphics.Effects.Count; i++)
        {
            var effect = graphics.Effects[i];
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

        _Fires.Publish(commands.Globals, view.Position);

        // The shared batches keep their memory through quiet moments; those of other materials go with their last effect.
        foreach (var (material, batch) in _Ribbons)
        {
            if (batch.Count > 0)
                batch.Flush(commands, material);
            else if (material != SharedRibbons)
                _Ribbons.Remove(material);
        }

        foreach (var (material, batch) in _Billboards)
        {
            if (batch.Count > 0)
            {
                commands.Globals.Set("_Puffs", NoiseTextures.Puffs);
                batch.Flush(commands, material);
            }
            else if (material != SharedBillboards)
                _Billboards.Remove(material);
        }
    }

    static T BatchOf<T>(Dictionary<Material, T> batches, Material material) where T : new() =>
        batches.TryGetValue(material, out var batch) ? batch : batches[material] = new T();
}
