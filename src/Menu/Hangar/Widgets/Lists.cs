namespace Zeph.Hangar.Widgets;

static class Lists
{
    /// <summary>The entry so many places from this one, round the ends; one not in the list stands before the first.</summary>
    public static T Around<T>(this List<T> list, T from, int places) => list[(list.IndexOf(from) + places + 2 * list.Count) % list.Count];
}
