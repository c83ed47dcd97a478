namespace Vantor.Drawing.Effects;

/// <summary>An effect made of quads that face the camera. It is asked for them anew for every picture, so it need keep none.</summary>
public abstract class BillboardRenderer : EffectRenderer
{
    /// <summary>Adds the quads of this moment, in world space. Several cameras may ask in one frame, or none.</summary>
    protected abstract void Emit(BillboardBatch batch);

    internal sealed override void AddTo(EffectPass pass, CameraView view) => Emit(pass.Billboards);
}
