namespace Quill.Rendering.Effects;

/// <summary>Spins its object about its own axes, in real time.</summary>
public sealed class SimpleRotationTransform : Component
{
    /// <summary>Euler degrees a second.</summary>
    public Vector3 Speed { get; set; }

    protected override void OnFrame()
    {
        var step = Speed * App.Clock.RealDeltaTime;
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Rotations.Euler(step.X, step.Y, step.Z));
    }
}
