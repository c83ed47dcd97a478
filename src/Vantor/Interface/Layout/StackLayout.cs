/*
 * Treats the two axes differently: along Direction lengths add up and spare room is shared out or
 * shifts the start, while across it each member is placed on its own. Both use the members that
 * Measure last collected, and arranging along calls MeasureMembers again to find the spare room.
 * That room is negative when the members want more than there is, and flexible ones then shrink.
 */
namespace Vantor.Interface;

/// <summary>A row from left to right, or a column from top to bottom.</summary>
public sealed class StackLayout : LayoutGroup
{
    public Axis Direction { get; set => Change(ref field, value); }
    public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Where the children stand along the direction when none of them is flexible.</summary>
    public Align Along { get; set => Change(ref field, value); }

    public Align Across { get; set => Change(ref field, value); }

    protected override float MeasureMembers(Axis axis)
    {
        float length = 0;
        foreach (var member in Members)
            length = axis == Direction ? length + member.DesiredLength(axis) : Math.Max(length, member.DesiredLength(axis));
        return axis == Direction ? length + Spacing * Math.Max(0, Members.Count - 1) : length;
    }

    protected override void Arrange(Axis axis, float start, float room)
    {
        if (axis == Direction)
            ArrangeAlong(start, room);
        else
            ArrangeAcross(axis, start, room);
    }

    static float ShareBefore(Align align) => align switch { Align.Center => 0.5f, Align.End => 1, _ => 0 };

    void ArrangeAlong(float start, float room)
    {
        float spare = room - MeasureMembers(Direction);
        float shares = 0;
        foreach (var member in Members)
            shares += member.Element?.Flexible(Direction) ?? 0;
        // Positive shares take up the spare room, so Along counts only without them; Stretch then
        // acts as Start.
        if (shares <= 0)
            start += spare * ShareBefore(Along);

        foreach (var member in Members)
        {
            float length = member.DesiredLength(Direction);
            // Room 300, two members of 100 and spacing 20 leave 80 to spare; shares 1 and 3 make
            // them 120 and 160. A minimum can push the total past the room.
            if (shares > 0 && member.Element is { } element)
                length = Math.Max(element.Min(Direction), length + spare * element.Flexible(Direction) / shares);
            member.Place(Direction, start, length);
            start += length + Spacing;
        }
    }

    void ArrangeAcross(Axis axis, float start, float room)
    {
        foreach (var member in Members)
        {
            // A fixed length is kept even beyond the room; a desired one is capped at it.
            float length = member.FixedLength(axis) ?? (Across == Align.Stretch ? room : Math.Min(member.DesiredLength(axis), room));
            member.Place(axis, start + (room - length) * ShareBefore(Across), length);
        }
    }
}
