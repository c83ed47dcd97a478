namespace TamberLib.Remote.ServerShared;

[UnusedByGame]
public static class ArrayExtensions
{
    /// <summary>-1 when there is none.</summary>
    public static int IndexOf<T>(this T[] source, Predicate<T> predicate) => Array.FindIndex(source, predicate);

    /// <inheritdoc cref="IndexOf{T}(T[], Predicate{T})"/>
    public static int IndexOf<T>(this T[] source, T needle) where T : IComparable<T> =>
        Array.FindIndex(source, element => Comparer<T>.Default.Compare(element, needle) == 0);
}

[UnusedByGame]
public static class DictFlattenExtensions
{
    /// <summary>Alternates keys and values.</summary>
    public static T[] Flatten<T>(this Dictionary<T, T> dict) where T : notnull =>
        [.. dict.SelectMany(pair => new[] { pair.Key, pair.Value })];

    /// <summary>The reverse of Flatten. For a repeated key the last value counts, and a last key without a value is dropped.</summary>
    public static Dictionary<T, T> Roughen<T>(this T[] array) where T : notnull
    {
        Dictionary<T, T> dict = [];
        for (var i = 0; i + 1 < array.Length; i += 2)
            dict[array[i]] = array[i + 1];
        return dict;
    }
}

/// <summary>The values of an enumeration, each once even if it has several names.</summary>
[UnusedByGame]
public static class EnumValues<T> where T : struct, Enum
{
    public static IReadOnlyList<T> Values { get; } = [.. Enum.GetValues<T>().Distinct()];

    public static int Count => Values.Count;
}

[UnusedByGame]
public static class StreamExtensions
{
    public static byte[] ReadAll(this Stream stream)
    {
        using var all = new MemoryStream();
        stream.CopyTo(all);
        return all.ToArray();
    }
}

/// <summary>Whole seconds since 1970. Dates are taken as UTC, whatever their kind.</summary>
[UnusedByGame]
public static class TimeUtils
{
    static readonly DateTime _Epoch = new(1970, 1, 1);

    public static DateTime ConvertFromUnixTimestamp(long timestamp) => _Epoch.AddSeconds(timestamp);

    public static long ConvertToUnixTimestamp(DateTime date) => new DateTimeOffset(date.Ticks, TimeSpan.Zero).ToUnixTimeSeconds();
}
