namespace TamberLib.Collections;

/// <summary>Random operations on lists, with this thread's shared generator.</summary>
public static class CollectionsExtension
{
    /// <summary>Shuffles in place and returns the same list.</summary>
    [UnusedByGame]
    public static IList<T> Shuffle<T>(this IList<T> list)
    {
        for (var last = list.Count - 1; last > 0; last--)
        {
            var drawn = SeededRandom.Shared.Range(0, last + 1);
            (list[drawn], list[last]) = (list[last], list[drawn]);
        }

        return list;
    }

    public static T RandomElement<T>(this IReadOnlyList<T> list) => SeededRandom.Shared.Pick(list);
}
