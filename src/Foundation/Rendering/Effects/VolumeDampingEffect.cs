using Vantor.Drawing;

namespace Zeph.Rendering.Effects;

/// <summary>Bleaches the picture of a camera near a great blast, and restores its colours within some seconds.</summary>
public sealed class VolumeDampingEffect : Component
{
    const float DurationDamping = 5;

    /// <summary>The share of the reach within which the picture is bleached fully.</summary>
    const float FullWithin = 0.25f;

    static readonly Curve _Remap = Curve.Through((0, 1), (0.06f, 0.6f), (0.3f, 0.2f), (1, 0));

    float _CurrentTime;

    public required PostVolume _Volume;

    /// <summary>Metres from the blast beyond which no picture changes.</summary>
    public required float Reach { get; init; }

    public static void AddTo(SceneObject effect, float reach)
    {
        var bleached = new PostEffects { Gain = new Vector3(2, 1.8f, 1.6f), Saturation = 0.6f };
        effect.Add(new VolumeDampingEffect { _Volume = effect.Add(new PostVolume { Effects = bleached, Weight = 0 }), Reach = reach });
    }

    protected override void OnEnabled() => _CurrentTime = 0;

    protected override void OnLateFrame()
    {
        float distance = Camera.Main is { } camera ? Vector3.Distance(camera.Transform.Position, Transform.Position) : Reach;
        float closeness = Maths.InverseLerp(Reach, FullWithin * Reach, distance);
        _Volume.Weight = closeness * _Remap.Evaluate(_CurrentTime / DurationDamping);
        _CurrentTime += App.Clock.DeltaTime;
    }
}
