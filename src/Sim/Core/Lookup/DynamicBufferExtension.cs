namespace Zeph.Core.Lookup;

public static class DynamicBufferExtension
{
    /// <summary>The first element that passes and its index, or the default and -1.</summary>
    public static (T Element, int Index) ZephFirstOrDefault<T>(
        this Buffer<T> buffer, Predicate<T> predicate) where T : struct, IBufferElement
    {
        for (var i = 0; i < buffer.Count; i++)
        {
            if (predicate(buffer[i]))
                return (buffer[i], i);
        }

        return (default, -1);
    }

    [UnusedByGame]
    public static List<T> ZephToList<T>(this Buffer<T> buffer) where T : struct, IBufferElement => [.. buffer.Span];
}
