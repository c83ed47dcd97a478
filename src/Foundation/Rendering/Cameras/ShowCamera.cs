using Vantor.Drawing.Rigs;

namespace Zeph.Rendering.Cameras;

/// <summary>Looks at a place from a little above, swaying gently. Every camera arm has a higher priority.</summary>
public sealed class ShowCamera : Component
{
    const float SwayDegrees = 4, SwaySeconds = 40, ChaseRate = 6;

    float _Heading, _Elevation, _Distance;

    public Vector3 Centre { get; set; }
    public required float Distance { get; set; }

    /// <summary>The direction in which the camera looks, in degrees.</summary>
    public float Heading { get; set; }
    public float Elevation { get; set; } = 8;
    public float FieldOfView { get; init; } = 40;

    protected override void OnCreated()
    {
        Object.Add(new RigCamera { Priority = -1, FieldOfView = FieldOfView });
        Follow(share: 1);
    }

    protected override void OnLateFrame() => Follow(Maths.ApproachShare(ChaseRate, App.Clock.RealDeltaTime));

    void Follow(float share)
    {
        _Heading = Maths.Lerp(_Heading, Heading, share);
        _Elevation = Maths.Lerp(_Elevation, Elevation, share);
        _Distance = Maths.Lerp(_Distance, Distance, share);
        float sway = SwayDegrees * (float)Math.Sin(App.Clock.GameTime * Math.Tau / SwaySeconds);
        var rotation = Rotations.Euler(_Elevation, _Heading + sway, 0);
        Transform.SetPose(Centre - rotation.Forward() * _Distance, rotation);
    }
}
