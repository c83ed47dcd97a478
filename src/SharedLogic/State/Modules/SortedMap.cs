using MessagePack.Formatters;

namespace TamberLib.State.Modules;

/// <summary>
/// The sorted map used by all states. Its order affects the control hash, so it sorts by character codes, which do not depend on the
/// language or the culture library.
/// </summary>
#pragma warning disable MsgPack006 // The analyser does not see the interfaces of an open generic class.
[MessagePackFormatter(typeof(SortedMapFormatter<>))]
#pragma warning restore MsgPack006
public sealed class SortedMap<T>() : SortedDictionary<string, T>(StringComparer.Ordinal);

[ExcludeFormatterFromSourceGeneratedResolver]
public sealed class SortedMapFormatter<T> : DictionaryFormatterBase<string, T, SortedMap<T>>
{
    protected override SortedMap<T> Create(int count, MessagePackSerializerOptions options) => [];

    protected override void Add(SortedMap<T> collection, int index, string key, T value, MessagePackSerializerOptions options) =>
        collection.Add(key, value);
}
