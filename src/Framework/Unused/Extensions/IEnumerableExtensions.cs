/*
 * Runs actions over sequences, arrays and counts, and turns sequences and dictionaries into other
 * collections or into log text. Nothing here is lazy: each method has finished with its input when
 * it returns. The array loop is built on the counting loop, and the methods keep no state between
 * calls.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Quill.Extensions;

/// <summary>Loops and conversions for sequences.</summary>
[UnusedByGame]
public static class IEnumerableExtensions
{
    /// <summary>Returns the sequence itself, so that calls can be chained.</summary>
    public static IEnumerable<T> ForEach<T>(this IEnumerable<T> source, Action<T> action)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(action);
        foreach (var element in source)
            action(element);
        // The loop above has already enumerated the source, so a chained call on a lazy query runs
        // that query a second time.
        return source;
    }

    public static bool TryGetFirst<T>(this IEnumerable<T> source, Func<T, bool> predicate, [MaybeNullWhen(false)] out T value)
    {
        foreach (var element in source)
        {
            if (!predicate(element))
                continue;
            value = element;
            return true;
        }

        // Reached when nothing matches or the source is empty; the value is then the default,
        // which callers must not take for a match.
        value = default;
        return false;
    }

    public static Queue<T> ToQueue<T>(this IEnumerable<T> source) => new(source);

    /// <summary>
    /// Goes through an ordinary dictionary first, so a duplicate key throws. Sorting uses the
    /// default comparer, so the keys must be comparable.
    /// </summary>
    public static SortedDictionary<TKey, TValue> ToSortedDictionary<TSource, TKey, TValue>(
        this IEnumerable<TSource> source, Func<TSource, TKey> keySelector, Func<TSource, TValue> elementSelector) where TKey : notnull =>
        new(source.ToDictionary(keySelector, elementSelector));

    /// <summary>The elements for a log: separated by commas, or one on each line.</summary>
    public static string ToStringInternal(this IEnumerable? source, bool oneLine = true)
    {
        if (source is null)
            return "null IEnumerable";

        var elements = source.Cast<object?>();
        // A null element becomes an empty text: 1, null, 3 gives "1, , 3". In the other form each
        // element, including the last, ends with a line break.
        return oneLine ? string.Join(", ", elements) : string.Concat(elements.Select(element => $"{element}\n"));
    }
}

/// <summary>Loops with an index.</summary>
[UnusedByGame]
public static class ArrayExtensions
{
    public static void ForEach<T>(this T[] array, Action<T, int> action)
    {
        ArgumentNullException.ThrowIfNull(array);
        ArgumentNullException.ThrowIfNull(action);
        array.Length.For(index => action(array[index], index));
    }

    /// <summary>
    /// A length of zero or less runs nothing.
    /// </summary>
    public static void For(this int length, Action<int> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        for (var i = 0; i < length; i++)
            action(i);
    }
}

/// <summary>Operations on whole dictionaries.</summary>
[UnusedByGame]
public static class DictionaryExtensions
{
    public static List<TResult> ToList<TKey, TValue, TResult>(
        this Dictionary<TKey, TValue> map, Func<KeyValuePair<TKey, TValue>, TResult> selector) where TKey : notnull =>
        [.. map.Select(selector)];

    /// <summary>Throws for a key that already exists in the target.</summary>
    public static void AddRange<TKey, TValue>(this IDictionary<TKey, TValue> target, IEnumerable<KeyValuePair<TKey, TValue>> source)
    {
        // A duplicate key stops the loop, and the entries added before it stay in the target.
        foreach (var (key, value) in source)
            target.Add(key, value);
    }
}
