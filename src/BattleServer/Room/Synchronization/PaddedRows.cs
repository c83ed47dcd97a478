namespace Quill.Room.Synchronization;

/// <summary>Pads a list whose rows come and go, because a list whose length changes is sent whole.</summary>
/// <remarks> A diff cannot empty a field, so on a client a filler keeps parts of the previous row in its place. Receivers must recognise
/// fillers by a field that the filler sets.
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
