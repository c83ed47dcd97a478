namespace TamberLib.Toolbox.Components;

/// <summary>Follows another object after all updates, without being its child.</summary>
[UnusedByGame]
public sealed class LinkTransform : Component
{
    bool _IsCreated;

    public Vector3 Offset { get; set; }
    public bool IsInheritRotation { get; set; }

    /// <summary>Assigning it moves the object at once.</summary>
    public Transform? Target
    {
        get;
        set
        {
            field = value;
            Follow();
        }
    }

    protected override void OnCreated() => _IsCreated = true;

    protected override void OnLateFrame() => Follow();

    void Follow()
    {
        if (!_IsCreated || !Target.IsAlive())
            return;
        Transform.Position = Target.Position + Offset;
        if (IsInheritRotation)
            Transform.Rotation = Target.Rotation;
    }
}

/// <summary>Turns its object about its own axes.</summary>
[UnusedByGame]
public sealed class SimpleRotateTransform : Component
{
    /// <summary>Degrees a second of game time.</summary>
    public Vector3 Speed { get; set; }

    protected override void OnFrame() =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Rotations.Euler(Speed * App.Clock.DeltaTime));
}

/// <summary>Rotates its object by the same number of degrees each frame, however long the frame lasts.</summary>
[UnusedByGame]
public sealed class RotationPerFrame : Component
{
    public Vector3 RotPerFrame { get; set; }

    protected override void OnFrame() =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Rotations.Euler(RotPerFrame));
}
