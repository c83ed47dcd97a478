using System.Text.Json;
using System.Text.Json.Serialization;

namespace TamberLib.Serialization;

/// <summary>Writes an array of one element as that element alone, as the definition tables do, and reads both forms.</summary>
[UnusedByGame]
public sealed class ArrayConverter<T> : JsonConverter<T[]>
{
    public override T[]? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.StartArray
            ? JsonSerializer.Deserialize<T[]>(ref reader)
            : [JsonSerializer.Deserialize<T>(ref reader)!];

    public override void Write(Utf8JsonWriter writer, T[] value, JsonSerializerOptions options)
    {
        if (value is [var only])
            JsonSerializer.Serialize(writer, only, options);
        else
            JsonSerializer.Serialize<IEnumerable<T>>(writer, value, options);
    }
}

/// <summary>Reads any plain value as text, and null as an empty text.</summary>
[UnusedByGame]
public sealed class StringConverter : JsonConverter<string>
{
    public override bool HandleNull => true;

    public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonElement.ParseValue(ref reader).ToString();

    public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}
