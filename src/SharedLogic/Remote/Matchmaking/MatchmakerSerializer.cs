using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace TamberLib.Remote.Matchmaking;

/// <summary>A message as compact JSON that names its own class. Only the classes listed here can be named.</summary>
public static class MatchmakerSerializer
{
    static readonly Dictionary<string, Type> _KnownTypes = new[]
    {
        typeof(ClientMatchmakerRegister<MatchmakerRequestImplementation>),
        typeof(ClientHostMatchAccepted),
        typeof(ServerHostMatch<MatchmakerRequestImplementation, MatchmakerMatchImplementation>),
        typeof(ServerJoinMatch<MatchmakerRequestImplementation, MatchmakerMatchImplementation>),
        typeof(ServerClientKick),
        typeof(ServerMatchingStatus<MatchingStatsImplementation>),
        typeof(ServerCurrentStats),
    }.ToDictionary(MatchmakerMessage.NameOf);

    static readonly JsonSerializerOptions _Options = new()
    {
        // The stricter encoder is meant for web pages, and would escape the backtick of a generic name.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new FloatWithPoint() },
    };

    public static byte[] Serialize(MatchmakerMessage message) => JsonSerializer.SerializeToUtf8Bytes(message, message.GetType(), _Options);

    /// <exception cref="JsonException">The body is not JSON, names an unknown class, or has a member of the wrong type.</exception>
    public static MatchmakerMessage Deserialize(ReadOnlySpan<byte> body)
    {
        string name = JsonSerializer.Deserialize<Header>(body, _Options)?.Type ?? "";
        var type = _KnownTypes.GetValueOrDefault(name) ?? throw new JsonException($"Bad type format '{name}'");
        return (MatchmakerMessage)JsonSerializer.Deserialize(body, type, _Options)!;
    }

    sealed record Header(string? Type);

    /// <summary>Writes a whole number as 1.0, so that a reader without our classes still treats it as a fraction.</summary>
    sealed class FloatWithPoint : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.ToString(float.IsInteger(value) ? "F1" : "R", CultureInfo.InvariantCulture));
    }
}
