using Quill.Rendering.Effects;
using Vantor.Drawing;

namespace Zeph.Presentation.SmokeScreens;

/// <summary>The billows on one puff of a smoke screen. A camera among them sees everything greyed.</summary>
public sealed class SmokeParticleEffect : ParticleEffect
{
    public const string Name = "VFX_Smokescreen_1";

    const float VolumeDamping = 5, FadeSeconds = 2;

    /// <summary>Metres from the puff: up to the first the view is fully greyed, beyond the second not at all.</summary>
    const float Inside = 5, Outside = 14;

    public required PostVolume _Volume;

    float _CurrentLifetime, _Strength;

    /// <summary>Takes the seconds that its puff has left. Must be called before it plays.</summary>
    public void SetEffect(float lifeTime)
    {
        _CurrentLifetime = lifeTime;
        _Volume.Weight = _Strength = 0;
    }

    protected override void BeforePlay()
    {
        var life = MainParticleSystem.Lifetime;
        MainParticleSystem.Lifetime = life * (2 * _CurrentLifetime / (life.Min + life.Max));
    }

    protected override void OnFrame()
    {
        float deltaTime = App.Clock.DeltaTime;
        _CurrentLifetime -= deltaTime;
        _Strength = Maths.Lerp(_Strength, _CurrentLifetime > FadeSeconds ? 1 : 0, VolumeDamping * deltaTime);

        float distance = Camera.Main is { } camera ? Vector3.Distance(camera.Transform.Position, Transform.Position) : Outside;
        _Volume.Weight = _Strength * Maths.InverseLerp(Outside, Inside, distance);
    }
}
