/*
 * Wraps members into lines by their desired widths, which LineFrom works out afresh for each
 * measure and arrange from the list that Measure last filled. Line breaks depend on the
 * rectangle's own width, so widths must be settled before heights are measured. Arranging widths
 * spreads each line's spare room over its members; arranging heights gives them the height of the
 * tallest in their line.
 */
namespace Vantor.Interface;

/// <summary>Members of any size side by side, on as many lines as necessary. Each line is stretched to fill it.</summary>
public sealed class FlowLayout : LayoutGroup
{
    public Vector2 Spacing { get; set => Change(ref field, value); }

    float Room => RectTransform.Size.X - Padding.Both(Axis.Horizontal);

    protected override float MeasureMembers(Axis axis)
    {
        // Asks for no width beyond the padding, since the lines follow from the width that is
        // given.
        if (axis == Axis.Horizontal)
            return 0;

        float height = 0;
        for (var line = LineFrom(0); line.End > line.First; line = LineFrom(line.End))
            height += line.Size.Y + Spacing.Y;
        return Math.Max(0, height - Spacing.Y);
    }

    protected override void Arrange(Axis axis, float start, float room)
    {
        for (var line = LineFrom(0); line.End > line.First; line = LineFrom(line.End))
        {
            if (axis == Axis.Horizontal)
            {
                ArrangeAlong(line, start);
                continue;
            }

            for (int i = line.First; i < line.End; i++)
                Members[i].Place(axis, start, line.Size.Y);
            start += line.Size.Y + Spacing.Y;
        }
    }

    void ArrangeAlong(Line line, float start)
    {
        float extra = (Room - line.Size.X) / (line.End - line.First);
        for (int i = line.First; i < line.End; i++)
        {
            float width = WidthOf(Members[i]) + extra;
            Members[i].Place(Axis.Horizontal, start, width);
            start += width + Spacing.X;
        }
    }

    float WidthOf(RectTransform member) => Math.Min(member.DesiredLength(Axis.Horizontal), Room);

    Line LineFrom(int first)
    {
        // Starts one gap short, so widths 40 and 50 with spacing 10 give 40, then 100.
        var size = new Vector2(-Spacing.X, 0);
        int end = first;
        for (; end < Members.Count; end++)
        {
            float width = size.X + Spacing.X + WidthOf(Members[end]);
            // A line takes its first member without this test, so the loops over lines move on
            // until no members remain.
            if (end > first && width > Room)
                break;
            size = new Vector2(width, Math.Max(size.Y, Members[end].DesiredLength(Axis.Vertical)));
        }

        return new Line(first, end, size);
    }

    readonly record struct Line(int First, int End, Vector2 Size);
}
