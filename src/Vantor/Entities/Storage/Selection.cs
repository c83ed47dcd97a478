using System.Runtime.Intrinsics;

namespace Vantor.Entities;

/// <summary>The entities that matched a query when a walk began, one bit each; borrowed from the world for that walk.</summary>
internal sealed class Selection
{
    public Query Query = Query.Everything;
    public ulong[] Words = [];

    /// <summary>The range of valid words; those outside are not even written.</summary>
    public int Start, End;

    /// <summary>The world's revision when the bits were joined.</summary>
    public int Revision;

    public void Begin(Query query, int revision)
    {
        Query = query;
        Revision = revision;
        Start = End = 0;
    }

    /// <summary>
    /// Begins with these bits, without the empty words before and behind them. A world's bitmaps are a multiple of eight words long.
    /// </summary>
    public void Fill(ulong[] bits, int start, int end)
    {
        if (Words.Length < end)
            Words = new ulong[bits.Length];
        Start = start & ~7;
        End = end;
        while (Start < End && LoadEight(bits, Start) == default)
            Start += 8;
        while (Start < End && LoadEight(bits, (End - 1) & ~7) == default)
            End = (End - 1) & ~7;
        for (var word = Start; word < End; word += 8)
            LoadEight(bits, word).StoreUnsafe(ref Words.Unchecked(word));
    }

    public void KeepOnly(ulong[] bits)
    {
        for (var word = Start; word < End; word += 8)
            (LoadEight(Words, word) & LoadEight(bits, word)).StoreUnsafe(ref Words.Unchecked(word));
    }

    public void Drop(ulong[] bits)
    {
        for (var word = Start; word < End; word += 8)
            (LoadEight(Words, word) & ~LoadEight(bits, word)).StoreUnsafe(ref Words.Unchecked(word));
    }

    static Vector512<ulong> LoadEight(ulong[] words, int from) => Vector512.LoadUnsafe(ref words.Unchecked(from));
}
