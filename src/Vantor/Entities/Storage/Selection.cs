using System.Runtime.Intrinsics;

namespace Vantor.Entities;

/// <summary>The entities that matched a query when a walk began, one bit each; borrowed from the world for that walk.</summary>
internal sealed class Selection
{
    public Query Query = Query.Everything;
    public ulong[] Words = [];
    public int Length;

    /// <summary>The world's revision when the bits were joined.</summary>
    public int Revision;

    public void Begin(Query query, int revision) => (Query, Revision, Length) = (query, revision, 0);

    public void Fill(ulong[] bits, int length)
    {
        if (Words.Length < length)
            Words = new ulong[bits.Length];
        bits.AsSpan(0, length).CopyTo(Words);
        Length = length;
    }

    // A world's bitmaps are a multiple of eight words long.
    public void Keep(ulong[] bits)
    {
        for (var word = 0; word < Length; word += 8)
            (Eight(Words, word) & Eight(bits, word)).StoreUnsafe(ref Words.Unchecked(word));
    }

    public void Drop(ulong[] bits)
    {
        for (var word = 0; word < Length; word += 8)
            (Eight(Words, word) & ~Eight(bits, word)).StoreUnsafe(ref Words.Unchecked(word));
    }

    static Vector512<ulong> Eight(ulong[] words, int from) => Vector512.LoadUnsafe(ref words.Unchecked(from));
}
