namespace Vantor.Drawing.Rigs;

/// <summary>What a virtual camera would show. The shake, in degrees about each axis, comes on top of the raw orientation.</summary>
public readonly record struct CameraState(Vector3 RawPosition, Quaternion RawOrientation, float FieldOfView)
{
    public Vector3 ReferenceUp { get; init; } = Vector3.UnitY;
    public Vector3 Shake { get; init; }

    public Quaternion Orientation => RawOrientation * Rotations.Euler(Shake);

    public static CameraState Lerp(CameraState from, CameraState to, float share)
    {
        share = Maths.Clamp01(share);
        var position = Vector3.Lerp(from.RawPosition, to.RawPosition, share);
        var orientation = Turn(from.RawOrientation, to.RawOrientation, share);
        return new CameraState(position, orientation, float.Lerp(from.FieldOfView, to.FieldOfView, share))
        {
            ReferenceUp = Vectors.Slerp(from.ReferenceUp, to.ReferenceUp, share),
            Shake = Vector3.Lerp(from.Shake, to.Shake, share),
        };
    }

    /// <summary>The share of a distance that damping covers in the elapsed time: 99 per cent after the damping time.</summary>
    public static float Damp(float dampingSeconds, float elapsedSeconds) =>
        dampingSeconds > 0 ? 1 - MathF.Exp(-4.60517f * elapsedSeconds / dampingSeconds) : 1;

    /// <summary>Blends angle by angle, since the shortest arc between two level views would tilt the horizon.</summary>
    static Quaternion Turn(Quaternion from, Quaternion to, float share)
    {
        const float NearlyVertical = 0.99f;
        if (Math.Abs(from.Forward().Y) > NearlyVertical || Math.Abs(to.Forward().Y) > NearlyVertical)
            return Rotations.Slerp(from, to, share);
        Vector3 a = from.ToEuler(), b = to.ToEuler();
        return Rotations.Euler(Maths.LerpAngle(a.X, b.X, share), Maths.LerpAngle(a.Y, b.Y, share), Maths.LerpAngle(a.Z, b.Z, share));
    }
}

/// <summary>An end of a blend: a <see cref="RigCamera"/>, or a blend that was still under way.</summary>
public interface IRigCamera
{
    CameraState State { get; }
}

/// <summary>Takes the place of the plain interpolation in one blend.</summary>
public interface ICustomBlender
{
    /// <param name="share">From 0 to 1, already eased.</param>
    CameraState GetIntermediateState(IRigCamera from, IRigCamera to, float share);

    /// <summary>Called when the blend is over, however it ended: the moment to remove a fade.</summary>
    void Clear() { }
}
