namespace Vantor.Drawing.Effects;

/// <summary>Smoke, fire, spray or a trail: cameras gather these into one sorted draw.</summary>
public abstract class EffectRenderer : Component
{
    internal abstract void AddTo(EffectPass pass, CameraView view);

    protected override void OnEnabled() => App.Graphics.Effects.Add(this);
    protected override void OnDisabled() => App.Graphics.Effects.Remove(this);
}
