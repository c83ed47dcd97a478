namespace Vantor.Drawing.Effects;

/// <summary>An effect made of quads that face the camera. It emits them again for every picture, so it need not keep any.</summary>
public abstract class BillboardRenderer : EffectRenderer
{
    /// <summary>Adds the quads of this moment, in world space. Several cameras may ask in one frame, or none.</summary>
    protected abstract void Emit(BillboardBatch batch);

    internal sealed override void AddTo(EffectPass pass, CameraView view) => Emit(pass.Billboards);
}
