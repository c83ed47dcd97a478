namespace Quill.Extensions;

/// <summary>Factors, positions and rotations in one or two bytes a value. Roll is dropped.</summary>
public static class NetworkUtils
{
    const float HalfTurn = 180;

    /// <summary>From -1 to 1, rounded down.</summary>
    public static void EncodeFactor(float value, out byte encoded) => encoded = (byte)ToByteRange(Maths.AtLeast(value, -1));

    public static float DecodeFactor(byte encoded) => encoded / 255f * 2 - 1;

    public static void EncodePositionData(Vector3 position, out short x, out short y, out short z, float mapSize)
    {
        var share = position / mapSize;
        var clamped = Vector3.Clamp(share, -Vector3.One, Vector3.One);
        if (Vector3.DistanceSquared(share, clamped) >= 1e-10f)
            Log.Error("Position is out of range");
        (x, y, z) = (ToShort(clamped.X), ToShort(clamped.Y), ToShort(clamped.Z));
    }

    public static Vector3 DecodePositionData(short x, short y, short z, float mapSize) => new Vector3(x, y, z) / short.MaxValue * mapSize;

    public static void EncodeRotationData(Quaternion rotation, out short yaw) => yaw = ToShort(YawShare(rotation));

    public static void EncodeRotationData(Quaternion rotation, out short yaw, out byte pitch, float maxPitch) =>
        (yaw, pitch) = (ToShort(YawShare(rotation)), ToByte(PitchShare(rotation, maxPitch)));

    public static void EncodeRotationData(Quaternion rotation, out byte yaw, out byte pitch, float maxPitch) =>
        (yaw, pitch) = (ToByte(YawShare(rotation)), ToByte(PitchShare(rotation, maxPitch)));

    public static Quaternion DecodeRotationData(short yaw) => Rotations.Euler(0, HalfTurn * yaw / short.MaxValue, 0);

    public static Quaternion DecodeRotationData(short yaw, byte pitch, float maxPitch) =>
        Rotations.Euler(DecodeFactor(pitch) * maxPitch, HalfTurn * yaw / short.MaxValue, 0);

    public static Quaternion DecodeRotationData(byte yaw, byte pitch, float maxPitch) =>
        Rotations.Euler(DecodeFactor(pitch) * maxPitch, DecodeFactor(yaw) * HalfTurn, 0);

    static float YawShare(Quaternion rotation) => Maths.DeltaAngle(0, rotation.ToEuler().Y) / HalfTurn;

    static float PitchShare(Quaternion rotation, float maxPitch) => Maths.DeltaAngle(0, rotation.ToEuler().X) / maxPitch;

    static short ToShort(float share) => (short)Maths.RoundToInt(share * short.MaxValue);

    static byte ToByte(float share) => (byte)Maths.RoundToInt(ToByteRange(share));

    static float ToByteRange(float share) => (Maths.Clamp(share, -1, 1) + 1) * 0.5f * 255;
}
