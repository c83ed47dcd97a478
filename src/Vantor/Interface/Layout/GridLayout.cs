/*
 * Derives each member's column and row from its index, as remainder and quotient by the column
 * count, which with Columns at 0 comes from the width settled before heights are measured.
 */
namespace Vantor.Interface;

/// <summary>Cells of one size, filled row by row from the top left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set => Change(ref field, value); } = new(100);
    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>0 takes as many as fit into the width.</summary>
    public int Columns { get; set => Change(ref field, value); }

    Vector2 Pitch => CellSize + Spacing;

    /// <summary>
    /// The last column needs no gap, so one spacing is added: width 320, cells of 100 and spacing
    /// 10 give 330.01 / 110, thus 3. The minimum of 1 keeps divisions by the count valid.
    /// </summary>
    int ColumnCount => Columns > 0
        ? Columns
        : Math.Max(1, Maths.FloorToInt((RectTransform.Size.X - Padding.Both(Axis.Horizontal) + Spacing.X + 0.01f) / Pitch.X));

    protected override float MeasureMembers(Axis axis)
    {
        // Rounds up to whole rows: 7 members in 3 columns give 9 / 3 = 3.
        if (axis == Axis.Vertical)
            return Length(axis, (Members.Count + ColumnCount - 1) / ColumnCount);
        return Length(axis, Columns > 0 ? Columns : Members.Count);
    }

    protected override void Arrange(Axis axis, float start, float room)
    {
        int columns = ColumnCount;
        for (int i = 0; i < Members.Count; i++)
            Members[i].Place(axis, start + Pitch[(int)axis] * (axis == Axis.Horizontal ? i % columns : i / columns), CellSize[(int)axis]);
    }

    float Length(Axis axis, int cells) => Math.Max(0, cells * Pitch[(int)axis] - Spacing[(int)axis]);
}
