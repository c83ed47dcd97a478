namespace Quill.Room.Synchronization;

/// <summary>Fills up a list whose rows come and go, since a list that changes its length is sent whole.</summary>
/// <remarks>
/// A diff cannot empty a field, so on a client a filler keeps scraps of the row that stood there before. Receivers must know fillers by
/// a field that the filler sets.
/// </remarks>
sealed class PaddedRows<TRow>(int reservedCount, TRow filler)
{
    const int Growth = 50;

    int _CurrentSize = reservedCount;

    public List<TRow> Pad(IEnumerable<TRow> rows)
    {
        var list = new List<TRow>(_CurrentSize);
        list.AddRange(rows);
        if (list.Count > _CurrentSize)
            _CurrentSize = list.Count + Growth;
        list.AddRange(Enumerable.Repeat(filler, _CurrentSize - list.Count));
        return list;
    }
}
