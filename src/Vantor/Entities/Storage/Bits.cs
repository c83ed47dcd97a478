using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Vantor.Entities;

/// <summary>Arrays of words with one bit per entity.</summary>
internal static class Bits
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsSet(this ulong[] words, int index) => (words[index >> 6] >> index & 1) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Set(this ulong[] words, int index) => words[index >> 6] |= 1UL << index;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Unset(this ulong[] words, int index) => words[index >> 6] &= ~(1UL << index);

    /// <summary>An element without a bounds check, for the hot path of every component access.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static ref T Unchecked<T>(this T[] items, int index) =>
        ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(items), (uint)index);

    /// <summary>The lowest set bit in or after the given word, or -1.</summary>
    public static int FirstSet(this ulong[] words, int fromWord = 0)
    {
        var word = words.AsSpan(fromWord).IndexOfAnyExcept(0UL);
        return word < 0 ? -1 : (fromWord + word) * 64 + BitOperations.TrailingZeroCount(words[fromWord + word]);
    }
}
