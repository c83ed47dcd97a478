namespace Zeph.Hangar.Widgets;

static class Lists
{
    /// <summary>The entry this many places after another, round the ends. One that is not in the list stands before the first.</summary>
    public static T Around<T>(this List<T> list, T from, int places) => list[(list.IndexOf(from) + places + 2 * list.Count) % list.Count];
}
