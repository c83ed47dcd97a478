using System.Runtime.InteropServices;

namespace Vantor.Drawing.Effects;

/// <summary>
/// Sorts thousands of items from far to near by counting, which is several times faster than comparing. Items whose distances differ by
/// less than a ten-thousandth may keep their original order.
/// </summary>
sealed class DepthOrder
{
    const int DigitBits = 11, DigitMask = (1 << DigitBits) - 1;

    /// <summary>The bits of positive floats sort like the floats. Of the 31 below the sign, the upper two digits count.</summary>
    const int DroppedBits = 31 - 2 * DigitBits;

    readonly List<Entry> _Entries = [], _HalfSorted = [];
    readonly int[] _Starts = new int[DigitMask + 1];

    public void Add(float squaredDistance) =>
        _Entries.Add(new Entry(~BitConverter.SingleToInt32Bits(squaredDistance) >> DroppedBits, _Entries.Count));

    /// <summary>Copies the items in the order of the distances that were added, and clears those.</summary>
    public void Sort<T>(ReadOnlySpan<T> items, Span<T> sorted)
    {
        CollectionsMarshal.SetCount(_HalfSorted, _Entries.Count);
        var entries = CollectionsMarshal.AsSpan(_Entries);
        var halfSorted = CollectionsMarshal.AsSpan(_HalfSorted);
        SortByDigit(entries, halfSorted, shift: 0);
        SortByDigit(halfSorted, entries, shift: DigitBits);
        for (int i = 0; i < entries.Length; i++)
            sorted[i] = items[entries[i].Index];
        _Entries.Clear();
    }

    void SortByDigit(ReadOnlySpan<Entry> from, Span<Entry> to, int shift)
    {
        Array.Clear(_Starts);
        foreach (var entry in from)
            _Starts[entry.Key >> shift & DigitMask]++;

        int start = 0;
        foreach (ref int place in _Starts.AsSpan())
        {
            int count = place;
            place = start;
            start += count;
        }

        foreach (var entry in from)
            to[_Starts[entry.Key >> shift & DigitMask]++] = entry;
    }

    readonly record struct Entry(int Key, int Index);
}
