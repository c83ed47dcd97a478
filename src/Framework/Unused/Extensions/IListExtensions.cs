/*
 * Appends created elements to lists, draws an element at random by weight, and copies untyped
 * objects into a list whose type is known only at run time. The fill with a plain creator passes
 * through the one with an index.
 */
using System.Collections;

namespace Quill.Extensions;

/// <summary>Filling lists and choosing random elements.</summary>
[UnusedByGame]
public static class IListExtensions
{
    public static TList Fill<TList, T>(this TList list, int amount, Func<T> creator) where TList : IList<T>
    {
        ArgumentNullException.ThrowIfNull(creator);
        return list.Fill(amount, _ => creator());
    }

    public static TList Fill<TList, T>(this TList list, int amount, Func<int, T> creator) where TList : IList<T>
    {
        ArgumentNullException.ThrowIfNull(creator);
        // The index counts from 0 in each call, even if the list already holds elements.
        for (var i = 0; i < amount; i++)
            list.Add(creator(i));
        return list;
    }

    public static T RandomElementByWeight<T>(this Random random, IReadOnlyList<T> list, Func<T, float> weightSelector)
    {
        ArgumentNullException.ThrowIfNull(random);
        // Added up in the same order as in the search below, so that rounding cannot lead beyond the last element.
        var total = list.Aggregate(0f, (sum, element) => sum + weightSelector(element));
        // Weights 1 and 3 give a total of 4: a draw of 0.5 picks the first element, 2.5 the
        // second. The selector runs again in the search, so it must return the same weights both
        // times.
        var draw = total * random.NextDouble();
        var reached = 0f;
        foreach (var element in list)
        {
            reached += weightSelector(element);
            if (draw <= reached)
                return element;
        }

        throw new InvalidOperationException("The weights leave nothing to draw.");
    }

    public static IList FromObjectListToTypedList(this IEnumerable objects, Type listType)
    {
        // Expects the type of the list itself, such as List<int>, with a parameterless
        // constructor.
        var list = (IList)Activator.CreateInstance(listType)!;
        foreach (var element in objects)
            list.Add(element);
        return list;
    }
}
