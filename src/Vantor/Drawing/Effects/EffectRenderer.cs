namespace Vantor.Drawing.Effects;

/// <summary>Smoke, fire, spray or a trail: cameras gather these into one sorted draw for each material.</summary>
public abstract class EffectRenderer : Component
{
    /// <summary>Null is the shared one, which lets all effects sort among each other. Another must read the same vertex data.</summary>
    public Material? Material { get; set; }

    internal abstract void AddTo(EffectPass pass, CameraView view);

    protected override void OnEnabled() => App.Graphics.Effects.Add(this);
    protected override void OnDisabled() => App.Graphics.Effects.Remove(this);
}
