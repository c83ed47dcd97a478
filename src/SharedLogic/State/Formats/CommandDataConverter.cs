using System.Text.Json;
using System.Text.Json.Serialization;
using TamberLib.Serialization;

namespace TamberLib.State.Formats;

/// <summary>When the serializer writes text, shows the bytes of a record as the object that they contain, not as Base64.</summary>
public sealed class CommandDataConverter : JsonConverter<byte[]>
{
    internal const string UnexpectedToken = "Unexpected token!";

    public override bool HandleNull => true;

    public override byte[] Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.StartObject
            ? JsonSerializer.SerializeToUtf8Bytes(JsonElement.ParseValue(ref reader))
            : throw new JsonException(UnexpectedToken);

    public override void Write(Utf8JsonWriter writer, byte[]? value, JsonSerializerOptions options)
    {
        if (value is null)
            writer.WriteNullValue();
        else if (Serializer.Implementation is TextJsonSerializer)
            JsonElement.Parse(value).WriteTo(writer);
        else
            writer.WriteBase64StringValue(value);
    }
}
