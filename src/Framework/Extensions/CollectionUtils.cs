using System.Diagnostics.CodeAnalysis;

namespace Quill.Extensions;

/// <summary>Tests and searches on collections. If several elements are equal, the earliest wins.</summary>
public static class CollectionUtils
{
    [UnusedByGame]
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? source) => source is null || !source.Any();

    /// <summary>-1 when nothing matches or the list is null.</summary>
    public static int FirstIndex<T>(this IReadOnlyList<T>? list, Func<T, bool> predicate)
    {
        for (var i = 0; i < list?.Count; i++)
        {
            if (predicate(list[i]))
                return i;
        }

        return -1;
    }

    /// <summary>0 for an empty or absent list. A value that is no number never wins.</summary>
    [UnusedByGame]
    public static int FindMaxIndex<T>(this IReadOnlyList<T>? list, Func<T, float> value) => FindBestIndex(list, value, sign: 1);

    [UnusedByGame]
    public static int FindMinIndex<T>(this IReadOnlyList<T>? list, Func<T, float> value) => FindBestIndex(list, value, sign: -1);

    /// <summary>The default for an empty or absent list.</summary>
    [UnusedByGame]
    public static T? FindMax<T>(this IReadOnlyList<T>? list, Func<T, float> value) =>
        list.IsNullOrEmpty() ? default : list[list.FindMaxIndex(value)];

    [UnusedByGame]
    public static T? FindMin<T>(this IReadOnlyList<T>? list, Func<T, float> value) =>
        list.IsNullOrEmpty() ? default : list[list.FindMinIndex(value)];

    /// <summary>Throws for an empty sequence.</summary>
    [UnusedByGame]
    public static T FindMax<T, TKey>(this IEnumerable<T> source, Func<T, TKey> selector, IComparer<TKey>? comparer = null) =>
        FindBest(source, selector, comparer ?? Comparer<TKey>.Default, sign: 1);

    [UnusedByGame]
    public static T FindMin<T, TKey>(this IEnumerable<T> source, Func<T, TKey> selector, IComparer<TKey>? comparer = null) =>
        FindBest(source, selector, comparer ?? Comparer<TKey>.Default, sign: -1);

    static int FindBestIndex<T>(IReadOnlyList<T>? list, Func<T, float> value, int sign)
    {
        var best = float.MinValue;
        var bestIndex = 0;
        for (var i = 0; i < list?.Count; i++)
        {
            var candidate = sign * value(list[i]);
            if (candidate > best)
            {
                best = candidate;
                bestIndex = i;
            }
        }

        return bestIndex;
    }

    static T FindBest<T, TKey>(IEnumerable<T> source, Func<T, TKey> selector, IComparer<TKey> comparer, int sign)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(selector);
        return source
            .Select(element => (Element: element, Key: selector(element)))
            .Aggregate((best, next) => sign * Math.Sign(comparer.Compare(next.Key, best.Key)) > 0 ? next : best)
            .Element;
    }
}
