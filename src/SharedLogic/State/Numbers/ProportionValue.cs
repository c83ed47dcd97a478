namespace TamberLib.State.Numbers;

/// <summary>A value with its weight in a random choice.</summary>
public sealed class ProportionValue<T>(float proportion, T value)
{
    public float Proportion { get; set; } = proportion;
    public T Value { get; set; } = value;

    [UnusedByGame]
    public ProportionValue<T> Clone() => new(Proportion, Value);
}

/// <summary>
/// Chooses an element with a chance in proportion to its weight. Returns the default when there is nothing to choose, for example when all
/// weights are 0.
/// </summary>
public static class ProportionValue
{
    [UnusedByGame]
    public static ProportionValue<T> Create<T>(float proportion, T value) => new(proportion, value);

    /// <summary>All in single precision and in this order, so that game and backend make the same choice.</summary>
    /// <param name="rnd">From 0 to below 1.</param>
    public static T? ChooseByPredefinedRandom<T>(this IEnumerable<T> collection, Func<T, float> proportionGetter, float rnd)
    {
        var total = 0f;
        foreach (var element in collection)
            total += proportionGetter(element);

        float target = total * rnd;
        foreach (var element in collection)
        {
            float weight = proportionGetter(element);
            if (target < weight)
                return element;
            target -= weight;
        }

        return default;
    }

    public static T? ChooseByPredefinedRandom<T>(this IEnumerable<T> collection, Func<T, float> proportionGetter, decimal rnd) =>
        collection.ChooseByPredefinedRandom(proportionGetter, (float)rnd);

    [UnusedByGame]
    public static T? ChooseByPredefinedRandom<T>(this IEnumerable<ProportionValue<T>> collection, float random) =>
        collection.ChooseByPredefinedRandom(element => element.Proportion, random) is { } chosen ? chosen.Value : default;

    /// <summary>Uses the random numbers of the running game, which commands must not do.</summary>
    public static T? ChooseByRandom<T>(this IEnumerable<T> collection, Func<T, float> proportionGetter) =>
        collection.ChooseByPredefinedRandom(proportionGetter, SeededRandom.Shared.NextFloat());

    [UnusedByGame]
    public static T? ChooseByRandom<T>(this IEnumerable<ProportionValue<T>> collection) =>
        collection.ChooseByPredefinedRandom(SeededRandom.Shared.NextFloat());
}
