namespace Zeph.Online.Rooms;

/// <summary>
/// Packs battle values into one or two bytes. All peers must get exactly the same bits, so the order of the operations matters.
/// </summary>
public static class NetworkCompressExtension
{
    /// <summary>A range for positions, in metres, with a resolution of about 9 mm.</summary>
    public const float MaxMapSize = 300;

    public static short EncodeFloat(this float value, float maxValue) =>
        (short)Maths.Clamp(value / maxValue * short.MaxValue, short.MinValue, short.MaxValue);

    public static float DecodeFloat(this short code, float maxValue) => (float)code / short.MaxValue * maxValue;

    /// <summary>For values from 0 to the maximum; others wrap around.</summary>
    [UnusedByGame]
    public static byte EncodeFloatHard(this float value, float maxValue) => unchecked((byte)(int)(value / maxValue * byte.MaxValue));

    [UnusedByGame]
    public static float DecodeFloatHard(this byte code, float maxValue) => (float)code / byte.MaxValue * maxValue;

    [UnusedByGame]
    public static void EncodePositionData(this Vector3 position, out short x, out short y, out short z, float maxMapSize)
    {
        var share = position / maxMapSize;
        var held = new Vector3(Maths.Clamp(share.X, -1, 1), Maths.Clamp(share.Y, -1, 1), Maths.Clamp(share.Z, -1, 1));
        if (held != share)
            Log.Error("Position is out of range");
        x = (short)(held.X * short.MaxValue);
        y = (short)(held.Y * short.MaxValue);
        z = (short)(held.Z * short.MaxValue);
    }

    [UnusedByGame]
    public static Vector3 DecodePositionData(short x, short y, short z, float maxMapSize) =>
        new(x.DecodeFloat(maxMapSize), y.DecodeFloat(maxMapSize), z.DecodeFloat(maxMapSize));

    /// <summary>For values from -1 to 1; no code stands for exactly 0.</summary>
    [UnusedByGame]
    public static byte EncodeFactor(this float val) => (byte)((Maths.Clamp(val, -1, 1) + 1) * 0.5f * byte.MaxValue);

    [UnusedByGame]
    public static float DecodeFactor(this byte val) => (float)val / byte.MaxValue * 2 - 1;

    /// <summary>Finds the table's layer with the nearest latitude and, within it, the point with the nearest bearing.</summary>
    public static byte EncodeNormalizedVector(this Vector3 direction, SphereDistributionConfig sphereDistributionConfig)
    {
        direction = Unit(direction);
        var latitude = (float)Math.Asin(Maths.Clamp(direction.Y, -1, 1)) + MathF.PI / 2;
        var layer = sphereDistributionConfig.DistributionLayers[Maths.RoundToInt(latitude / (MathF.PI / (sphereDistributionConfig.N + 1)))];

        var level = Unit(direction.WithY(0));
        var bearing = level == Vector3.Zero ? 0 : (float)Math.Acos(Maths.Clamp(level.Z, -1, 1));
        if (level.X < 0)
            bearing = MathF.Tau - bearing;
        return (byte)(layer.StartIndex + Maths.RoundToInt(bearing / (MathF.Tau / layer.PointsCount)) % layer.PointsCount);

        static Vector3 Unit(Vector3 vector)
        {
            var unit = vector * (1 / MathF.Sqrt(vector.LengthSquared()));
            return unit.IsFinite() ? unit : default;
        }
    }

    /// <exception cref="ArgumentOutOfRangeException">The table has no such point.</exception>
    public static Vector3 DecodeNormalizedVector(this byte index, SphereDistributionConfig sphereDistributionConfig) =>
        sphereDistributionConfig.GlobalPointArray[index];
}
