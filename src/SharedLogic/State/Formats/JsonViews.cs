/*
 * Converts serialized records and the module states of a profile to and from readable JSON.
 * UserProfileModulesConverter walks the map and leaves each state to a shared
 * CommandDataConverter, which embeds the bytes as an object if the current serializer writes text
 * and as Base64 otherwise.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using TamberLib.Serialization;

namespace TamberLib.State.Formats;

/// <summary>When the serializer writes text, shows the bytes of a record as the object that they contain, not as Base64.</summary>
public sealed class CommandDataConverter : JsonConverter<byte[]>
{
    internal const string UnexpectedToken = "Unexpected token!";

    /// <summary>
    /// Makes the serializer pass nulls to this converter: Write then writes null, and Read rejects
    /// a null token instead of returning null.
    /// </summary>
    public override bool HandleNull => true;

    /// <summary>
    /// ParseValue consumes the whole object and leaves the reader on its closing brace, which the
    /// loop in UserProfileModulesConverter relies on.
    /// </summary>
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

/// <summary>The same for the states in a profile.</summary>
[UnusedByGame]
public sealed class UserProfileModulesConverter : JsonConverter<Dictionary<string, byte[]>>
{
    static readonly CommandDataConverter _Record = new();

    public override Dictionary<string, byte[]> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        // Some writers cannot tell an empty map from an empty list.
        if (reader.TokenType == JsonTokenType.StartArray)
        {
            // "[]" gives an empty map, while "[1]" throws.
            return reader.Read() && reader.TokenType == JsonTokenType.EndArray
                ? []
                : throw new JsonException("Non-empty JSON array does not make a valid Dictionary!");
        }

        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException(CommandDataConverter.UnexpectedToken);

        Dictionary<string, byte[]> modules = [];
        // Each turn starts on a name and ends on the closing brace of its state. For
        // {"A":{"x":1},"B":{}} it adds A with the 7 bytes of {"x":1}, then B, and stops at the
        // outer brace. A repeated name makes Add throw.
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string name = reader.GetString()!;
            reader.Read();
            modules.Add(name, _Record.Read(ref reader, typeof(byte[]), options));
        }

        return modules;
    }

    public override void Write(Utf8JsonWriter writer, Dictionary<string, byte[]> value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        foreach (var (name, state) in value)
        {
            writer.WritePropertyName(name);
            // This call bypasses the serializer, so a null state is handled by the null check in
            // Write itself.
            _Record.Write(writer, state, options);
        }

        writer.WriteEndObject();
    }
}
