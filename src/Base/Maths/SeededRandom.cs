namespace Vantor;

/// <summary>
/// Random numbers that depend only on the seed, on every machine. This is a value type: a copy continues with the same numbers.
/// </summary>
public struct SeededRandom(long seed)
{
    const ulong Stride = 0x9E3779B97F4A7C15;

    [ThreadStatic] static SeededRandom _Shared, _Looks;

    ulong _State = unchecked((ulong)seed);

    /// <summary>This thread's random numbers for gameplay: everything that can affect a battle. The application seeds them.</summary>
    public static ref SeededRandom Shared => ref _Shared;

    /// <summary>
    /// This thread's random numbers for everything that is only seen or heard, so that a battle is the same with and without a window.
    /// </summary>
    public static ref SeededRandom Looks => ref _Looks;

    /// <summary>An unpredictable seed, for random numbers that need not be repeatable.</summary>
    public static long NewSeed() => Random.Shared.NextInt64();

    /// <summary>Mixes the bits so that neighbouring inputs give unrelated outputs.</summary>
    public static ulong Mix(ulong bits)
    {
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return bits ^ bits >> 31;
    }

    public uint NextUInt()
    {
        _State += Stride;
        return (uint)(Mix(_State) >> 32);
    }

    /// <summary>From 0 to below 1.</summary>
    public float NextFloat() => (NextUInt() >> 8) / (float)(1 << 24);
    public bool Chance(float probability) => NextFloat() < probability;

    /// <summary>
    /// From <paramref name="min"/> to below <paramref name="end"/>; returns <paramref name="min"/> when the range is empty.
    /// </summary>
    public int Range(int min, int end) => end <= min ? min : (int)(min + (long)(NextUInt() * (ulong)((long)end - min) >> 32));
    public float Range(float min, float max) => min + (max - min) * NextFloat();
    public T Pick<T>(IReadOnlyList<T> items) => items[Range(0, items.Count)];

    public Guid NextGuid() => new(System.Runtime.InteropServices.MemoryMarshal.AsBytes([NextUInt(), NextUInt(), NextUInt(), NextUInt()]));

    public Vector2 OnUnitCircle()
    {
        var (sine, cosine) = MathF.SinCos(Range(0, MathF.Tau));
        return new Vector2(cosine, sine);
    }

    public Vector2 InsideUnitCircle() => OnUnitCircle() * MathF.Sqrt(NextFloat());

    public Vector3 OnUnitSphere()
    {
        float height = Range(-1f, 1f);
        return (OnUnitCircle() * MathF.Sqrt(1 - height * height)).AtHeight(height);
    }

    [UnusedByGame]
    public Vector3 InsideUnitSphere() => OnUnitSphere() * MathF.Cbrt(NextFloat());
}
