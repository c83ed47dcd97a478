namespace Vantor.Interface;

/// <summary>A list of any length in a scroll view that builds only as many rows as can be seen, and reuses them while scrolling.</summary>
public sealed class VirtualizedList<TRow> : Widget where TRow : IElement
{
    readonly Dictionary<int, TRow> _Shown = [];
    readonly Stack<TRow> _Spare = [];

    public required ScrollView View { get; init; }
    public required float RowHeight { get; init; }
    public float Spacing { get; init; }

    /// <summary>Builds an empty row inside the given parent.</summary>
    public required Func<RectTransform, TRow> Build { get; init; }

    /// <summary>Makes a row show the entry of that index.</summary>
    public required Action<TRow, int> Show { get; init; }

    /// <summary>Setting it, even to the same number, refreshes all rows.</summary>
    public int Count
    {
        get;
        set
        {
            field = Math.Max(0, value);
            PutAwayOutside(0, field);
            View.Content.OwnSize = View.Content.OwnSize with { Y = Math.Max(0, field * Pitch - Spacing) };
            foreach (var (index, row) in _Shown)
                Show(row, index);
        }
    }

    float Pitch => RowHeight + Spacing;

    /// <summary>The row that shows an entry; null if it is out of sight.</summary>
    [UnusedByGame]
    public TRow? RowOf(int index) => _Shown.GetValueOrDefault(index);

    protected override void OnLateFrame()
    {
        // One extra row at each end gives the focus somewhere to go.
        int first = Math.Max(0, Maths.FloorToInt(View.Offset.Y / Pitch) - 1);
        int end = Math.Min(Count, Maths.CeilToInt((View.Offset.Y + View.Viewport.Size.Y) / Pitch) + 1);
        PutAwayOutside(first, end);
        for (int index = first; index < end; index++)
        {
            if (_Shown.ContainsKey(index))
                continue;

            var row = _Spare.TryPop(out var spare) ? spare : Build(View.Content);
            _Shown[index] = row;
            row.Along(Anchor.Top, RowHeight, index * Pitch).RectTransform.Object.Active = true;
            Show(row, index);
        }
    }

    void PutAwayOutside(int first, int end)
    {
        foreach (var (index, row) in _Shown)
        {
            if (index >= first && index < end)
                continue;

            row.RectTransform.Object.Active = false;
            _Spare.Push(row);
            _Shown.Remove(index);
        }
    }
}
