namespace Vantor.Drawing.Rigs;

/// <summary>
/// The transition from one view to a camera. Listeners to <see cref="RigBrain.BlendCreated"/> may change its duration and blender.
/// </summary>
public sealed class CameraBlend(IRigCamera from, RigCamera to) : IRigCamera
{
    float _Elapsed;

    public IRigCamera From { get; private set; } = from;
    public RigCamera To => to;

    /// <summary>Real seconds; 0 is a cut.</summary>
    public float Duration { get; set; }
    public ICustomBlender? Blender { get; set; }

    /// <summary>From 0 to 1, eased at both ends.</summary>
    public float Share => IsDone ? 1 : Maths.SmoothStep(0, Duration, _Elapsed);

    public CameraState State => Blender?.GetIntermediateState(From, To, Share) ?? CameraState.Lerp(From.State, To.State, Share);

    internal bool IsDone => !(_Elapsed < Duration);

    internal void Advance(float seconds)
    {
        _Elapsed += seconds;
        if (From is not CameraBlend earlier)
            return;
        earlier.Advance(seconds);
        if (earlier.IsDone)
            From = earlier.To;
    }

    internal bool Uses(RigCamera camera) => To == camera || From == camera || From is CameraBlend earlier && earlier.Uses(camera);

    internal float ShareOf(RigCamera camera)
    {
        float before = From == camera ? 1 : (From as CameraBlend)?.ShareOf(camera) ?? 0;
        return float.Lerp(before, To == camera ? 1 : 0, Share);
    }
}
