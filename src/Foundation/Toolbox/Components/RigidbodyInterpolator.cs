namespace Quill.Toolbox.Components;

/// <summary>Smooths a velocity that changes only in fixed steps, for whatever is drawn each frame.</summary>
public sealed class RigidbodyInterpolator(Func<Vector3> bodyVelocity)
{
    Vector3 _PreviousVelocity;
    Vector3 _CurrentVelocity;

    public Vector3 InterpolatedVelocity { get; set; }

    /// <summary>The owner calls it at every fixed step.</summary>
    public void Sample() => (_PreviousVelocity, _CurrentVelocity) = (_CurrentVelocity, bodyVelocity());

    /// <summary>The owner calls it every frame.</summary>
    public void Interpolate() =>
        InterpolatedVelocity = Vector3.Lerp(_PreviousVelocity, _CurrentVelocity, Maths.Clamp01(Clock.Current.FixedStepFraction));

    public void SetZero() => _PreviousVelocity = _CurrentVelocity = Vector3.Zero;
}
