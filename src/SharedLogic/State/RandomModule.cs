using System.Buffers.Binary;
using TamberLib.State.Numbers;

namespace TamberLib.State;

/// <summary>
/// The only source of random numbers for commands. Its seed is part of the state, so game and backend draw the same numbers, provided that
/// both draw equally often and in the same order.
/// </summary>
public sealed class RandomModule(ISharedLogic logic) : SharedLogicModule<RandomModuleState>(logic)
{
    public const int MaxSeed = 233280;

    const long Multiplier = 9301, Increment = 49297;
    const int SeedOffsetInPlayerId = 12;

    /// <summary>The highest priority of all, so that every other module can draw random numbers for its first state.</summary>
    public override int MakeDefaultStatePriority => 1000;

    public override void MakeDefaultState()
    {
        var seedBytes = SharedLogic.PlayerId.ToByteArray().AsSpan(SeedOffsetInPlayerId);
        State = new() { RandomSeed = TamberMathf.Abs(BinaryPrimitives.ReadInt32LittleEndian(seedBytes) % MaxSeed) };
    }

    /// <summary>From 0 to below 1.</summary>
    public decimal Random() => Draw(ref State.RandomSeed);

    /// <summary>Uses the same generator with the caller's own seed.</summary>
    public static decimal Draw(ref int seed)
    {
        seed = (int)((seed * Multiplier + Increment) % MaxSeed);
        return (decimal)seed / MaxSeed;
    }

    /// <summary>From 0 to below <paramref name="max"/>.</summary>
    public int RandomInt(int max) => (int)(Random() * max);

    /// <summary>From <paramref name="min"/> to below <paramref name="max"/>.</summary>
    public int RandomInt(int min, int max) => min + RandomInt(max - min);

    public decimal RandomDecimal(decimal min, decimal max) => min + Random() * Math.Abs(max - min);

    /// <summary>Draws once for each byte; never returns 255.</summary>
    [UnusedByGame]
    public void RandomBytes(byte[] buffer)
    {
        for (int index = 0; index < buffer.Length; index++)
            buffer[index] = (byte)RandomInt(byte.MaxValue);
    }

    public T RandomElement<T>(IReadOnlyList<T> list) => list[RandomInt(0, list.Count)];

    /// <summary>Draws once, even when there is nothing to choose from.</summary>
    public T? ChooseByRandom<T>(IEnumerable<T> items, Func<T, decimal> weight) => ChooseByPredefinedRandom(items, weight, Random());

    /// <summary>The item on which a share of the total weight falls; null when no item has any weight.</summary>
    public static T? ChooseByPredefinedRandom<T>(IEnumerable<T> items, Func<T, decimal> weight, decimal share)
    {
        decimal target = share * items.Sum(weight);
        foreach (var item in items)
        {
            if (target < weight(item))
                return item;
            target -= weight(item);
        }

        return default;
    }
}

/// <summary>What modules do with the lists from which they draw.</summary>
public static class RandomModuleExtensions
{
    /// <summary>A refresh that the player pays for brings back nothing that it replaces, as long as there is anything else.</summary>
    public static List<T> WithoutReplaced<T>(this List<T> pool, IEnumerable<T?> replaced) =>
        pool.FindAll(item => !replaced.Contains(item)) is { Count: > 0 } others ? others : pool;

    /// <summary>Shuffles in place with the profile's random numbers, with one draw fewer than there are items.</summary>
    public static List<T> Shuffle<T>(this List<T> list, RandomModule random)
    {
        for (int last = list.Count - 1; last > 0; last--)
        {
            int other = random.RandomInt(last + 1);
            (list[other], list[last]) = (list[last], list[other]);
        }

        return list;
    }
}
