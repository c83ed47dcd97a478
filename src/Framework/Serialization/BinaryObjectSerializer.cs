using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quill.Serialization;

/// <summary>The bytes of a configuration record: the designers' JSON, whose "kind" can name only a marked class.</summary>
public static class BinaryObjectSerializer
{
    static readonly JsonSerializerOptions _Indented = new() { WriteIndented = true };

    public static byte[] Serialize<T>(T data) where T : class
    {
        var type = data.GetType();
        var kind = ContentJson.Kinds.FirstOrDefault(entry => entry.Value == type).Key
            ?? throw new NotSupportedException($"{type.Name} is not marked as a content kind, so it could not be read back.");

        var record = (JsonObject)JsonSerializer.SerializeToNode(data, type, ContentJson.Options)!;
        record.Insert(0, "kind", kind);
        return JsonSerializer.SerializeToUtf8Bytes(record, _Indented);
    }

    public static T Deserialize<T>(byte[] data) => (T)ContentJson.Parse(data);
}
