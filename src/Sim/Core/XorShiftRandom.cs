namespace Zeph.Core;

/// <summary>The 32-bit xorshift generator behind the rolls of a battle. A copy draws without advancing the original.</summary>
public struct XorShiftRandom(uint seed)
{
    uint _State = Shift(seed);

    /// <summary>For seeds that lie close together, such as timestamps: Wang's hash scatters them first.</summary>
    public static XorShiftRandom FromIndex(uint index)
    {
        uint hash = unchecked(index + 62);
        hash = unchecked((hash ^ 61 ^ hash >> 16) * 9);
        hash = unchecked((hash ^ hash >> 4) * 668265261);
        return new XorShiftRandom(hash ^ hash >> 15);
    }

    /// <summary>From 0 up to, but not including, 1.</summary>
    public float NextFloat() => (NextUInt() >> 9) / (float)(1 << 23);

    /// <summary>From 0 up to, but not including, <paramref name="end"/>.</summary>
    public int NextInt(int end) => (int)(NextUInt() * (ulong)end >> 32);

    /// <summary>Of length 1, and equally likely to point anywhere.</summary>
    public Vector3 NextDirection()
    {
        float z = 2 * NextFloat() - 1;
        var (sin, cos) = Math.SinCos(NextFloat() * MathF.PI * 2);
        float radius = MathF.Sqrt(Maths.AtLeast(1 - z * z, 0));
        return new Vector3(radius * (float)cos, radius * (float)sin, z);
    }

    uint NextUInt()
    {
        uint drawn = _State;
        _State = Shift(drawn);
        return drawn;
    }

    static uint Shift(uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        return state ^ state << 5;
    }
}
