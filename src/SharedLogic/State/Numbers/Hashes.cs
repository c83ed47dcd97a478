using System.Text;

namespace TamberLib.State.Numbers;

/// <summary>The standard CRC-32.</summary>
public static class Crc32
{
    const uint Polynomial = 0xEDB88320;

    static readonly uint[] _Table = [.. Enumerable.Range(0, 256).Select(value => Divide((uint)value))];

    /// <summary>The checksum of the text's UTF-16 units, low byte first.</summary>
    public static uint Compute(string text) => Compute(Encoding.Unicode.GetBytes(text));

    public static uint Compute(ReadOnlySpan<byte> bytes)
    {
        uint crc = uint.MaxValue;
        foreach (byte value in bytes)
            crc = (crc >> 8) ^ _Table[(byte)(crc ^ value)];
        return ~crc;
    }

    static uint Divide(uint value)
    {
        for (var bit = 0; bit < 8; bit++)
            value = (value & 1) == 0 ? value >> 1 : (value >> 1) ^ Polynomial;
        return value;
    }
}

public static class HashUtils
{
    const int OffsetBasis = unchecked((int)2166136261), Prime = 16777619;

    /// <summary>FNV-1a with a final mixing step, whose right shifts keep the sign. Game and backend use it to compare states.</summary>
    public static int ComputeHash(ReadOnlySpan<byte> bytes)
    {
        int hash = OffsetBasis;
        foreach (byte value in bytes)
            hash = (hash ^ value) * Prime;

        hash += hash << 13;
        hash ^= hash >> 7;
        hash += hash << 3;
        hash ^= hash >> 17;
        return hash + (hash << 5);
    }
}
