/*
 * Converts a map of module names to state bytes from and to a JSON object, leaving the form of
 * each value to one shared CommandDataConverter. Reading also accepts an empty array as an empty
 * map.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace TamberLib.State.Formats;

/// <summary>Does for the states in a profile what <see cref="CommandDataConverter"/> does for a record.</summary>
[UnusedByGame]
public sealed class UserProfileModulesConverter : JsonConverter<Dictionary<string, byte[]>>
{
    static readonly CommandDataConverter _Record = new();

    public override Dictionary<string, byte[]> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        // Some writers cannot tell an empty map from an empty list.
        if (reader.TokenType == JsonTokenType.StartArray)
        {
            // Looks one token ahead: [] gives an empty map, while [1] throws.
            return reader.Read() && reader.TokenType == JsonTokenType.EndArray
                ? []
                : throw new JsonException("Non-empty JSON array does not make a valid Dictionary!");
        }

        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException(CommandDataConverter.UnexpectedToken);

        Dictionary<string, byte[]> modules = [];
        // Stops on the closing brace and leaves the reader there, as a converter must.
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string name = reader.GetString()!;
            // Steps from the name to its value, where the record converter has to start.
            reader.Read();
            // Add throws on a repeated name, so no state silently replaces another.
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
            _Record.Write(writer, state, options);
        }

        writer.WriteEndObject();
    }
}
