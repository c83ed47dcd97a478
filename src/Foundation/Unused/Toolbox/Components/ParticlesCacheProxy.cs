using Vantor.Drawing;

namespace TamberLib.Toolbox.Components;

/// <summary>Keeps one marker of a <see cref="ParticlesCache"/> on its object while it is enabled.</summary>
[UnusedByGame]
public class ParticlesCacheProxy : Component
{
    /// <summary>If null, the one in the current container is used.</summary>
    public ParticlesCache? Cache { get; set; }
    public required string ParticleSystemName { get; init; }
    public bool ApplyRotation { get; init; }
    public bool AutoRespawn { get; init; }
    public Color StartColor { get; set; } = Color.White;
    public float StartSize { get; set; } = 1;
    public bool ApplyStartSize { get; set; } = true;

    ParticlesCacheReference? _Reference;

    protected override void OnCreated() => Cache ??= ContainerHolder.Container.Require<ParticlesCache>();

    protected override void OnEnabled()
    {
        _Reference = Cache?.AddParticle(ParticleSystemName, Transform.Position, Transform.Euler, ApplyRotation, StartColor);
        _Reference?.AutoRespawn = AutoRespawn;
    }

    protected override void OnFrame() => Show(StartColor, StartSize);

    protected override void OnDisabled()
    {
        _Reference?.Killed = true;
        _Reference = null;
    }

    protected void Show(Color color, float size)
    {
        if (_Reference is not { } marker)
            return;
        marker.Position = Transform.Position;
        marker.Rotation = Transform.Euler;
        marker.StartColor = color;
        marker.StartSize = size;
        marker.ApplyStartSize = ApplyStartSize;
    }
}

/// <summary>A marker that fades and shrinks as its object turns away from the main camera, like a searchlight.</summary>
[UnusedByGame]
public sealed class ParticlesCacheProxyAngleDependent : ParticlesCacheProxy
{
    /// <summary>Opacity and relative size: at 0 seen from the side or behind, at 1 from straight ahead.</summary>
    public Curve AngleToSize { get; init; } = Curve.Linear();

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var factor = AngleToSize.Evaluate(Maths.Clamp01(-Vector3.Dot(Transform.Forward, camera.Transform.Forward)));
        Show(StartColor.WithAlpha(Maths.Clamp01(factor)), factor * StartSize);
    }
}
