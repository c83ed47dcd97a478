/*
 * Translates the short JSON forms of vectors, colours, curves and gradients into values and back,
 * for the serializer options in ContentJson. The serializer calls Read with the reader on the
 * first token of a value, and Read must leave it on the last one. Lists of numbers are read by
 * ReadNumbers in the common base class, and GradientConverter borrows ReadColor for the colour in
 * each key. A wrong token or count ends in a JsonException with a short message, to which the
 * serializer adds the position.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantor;

/// <summary>The short forms in which designers write values.</summary>
abstract class ContentConverter<T> : JsonConverter<T>
{
    /// <summary>
    /// Uses the shared options because they allow named literals: an infinite slope is written as
    /// the text "Infinity", which NumberAt reads back.
    /// </summary>
    protected static void WriteNumbers(Utf8JsonWriter writer, params float[] numbers) =>
        JsonSerializer.Serialize(writer, numbers, ContentJson.Options);

    protected static float[] ReadNumbers(ref Utf8JsonReader reader, int least, int most)
    {
        var numbers = new List<float>(most);
        if (reader.TokenType == JsonTokenType.StartArray)
        {
            while (reader.Read() && NumberAt(reader) is { } number)
                numbers.Add(number);
        }

        // The loop stops at the first token that is not a number, so only a properly closed list
        // stands on EndArray here. [1, "a"] stops on the text and [1, [2]] on the inner bracket,
        // and both are refused.
        return reader.TokenType == JsonTokenType.EndArray && numbers.Count >= least && numbers.Count <= most
            ? [.. numbers]
            : throw new JsonException($"expected {(least == most ? least : $"{least} to {most}")} numbers in [ ]");
    }

    protected static void Expect(in Utf8JsonReader reader, JsonTokenType token, string what)
    {
        if (reader.TokenType != token)
            throw new JsonException($"expected {what}");
    }

    /// <summary>
    /// Null for anything but a number. Infinity, the slope of a step in a curve, is written as text, because JSON has no number for it.
    /// </summary>
    static float? NumberAt(in Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.Number => reader.GetSingle(),
        JsonTokenType.String when reader.ValueTextEquals("Infinity") => float.PositiveInfinity,
        JsonTokenType.String when reader.ValueTextEquals("-Infinity") => float.NegativeInfinity,
        _ => null,
    };
}

sealed class NumbersConverter<T>(int count, Func<float[], T> make, Func<T, float[]> takeApart) : ContentConverter<T>
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        make(ReadNumbers(ref reader, count, count));

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => WriteNumbers(writer, takeApart(value));
}

/// <summary>"#RRGGBB", "#RRGGBBAA", [r, g, b] or [r, g, b, a].</summary>
sealed class ColorConverter : ContentConverter<Color>
{
    public static Color ReadColor(ref Utf8JsonReader reader)
    {
        if (reader.TokenType == JsonTokenType.String)
            return Color.TryParse(reader.GetString(), out var color) ? color : throw new JsonException("expected a colour like #RRGGBB");
        float[] numbers = ReadNumbers(ref reader, 3, 4);
        return new Color(numbers[0], numbers[1], numbers[2], numbers.Length > 3 ? numbers[3] : 1);
    }

    public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => ReadColor(ref reader);

    public override void Write(Utf8JsonWriter writer, Color value, JsonSerializerOptions options) =>
        WriteNumbers(writer, value.R, value.G, value.B, value.A);
}

/// <summary>A number; or keys [time, value], joined by straight lines; or keys [time, value, slope in, slope out].</summary>
sealed class CurveConverter : ContentConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number)
            return Curve.Constant(reader.GetSingle());
        Expect(reader, JsonTokenType.StartArray, "a number or a list of keys");
        var keys = new List<float[]>();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            keys.Add(ReadNumbers(ref reader, 2, 4));
        // A single longer key takes the whole list out of the straight-line form. In [[0, 1], [2,
        // 5, 3]], the first key then gets the slopes 0 and 0, and the second gets 3 in and 0 out.
        return keys.All(key => key.Length == 2)
            ? Curve.Through([.. keys.Select(key => (key[0], key[1]))])
            : new Curve(keys.Select(key => new CurveKey(key[0], key[1], key.ElementAtOrDefault(2), key.ElementAtOrDefault(3))));
    }

    /// <summary>
    /// Writes four numbers for each key, even if the curve was read from a plain number or from
    /// pairs, so that reading it again takes the slopes as they are instead of deriving them.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options)
    {
        writer.WriteStartArray();
        foreach (var key in value.Keys)
            WriteNumbers(writer, key.Time, key.Value, key.InTangent, key.OutTangent);
        writer.WriteEndArray();
    }
}

/// <summary>Keys [time, colour].</summary>
sealed class GradientConverter : ContentConverter<Gradient>
{
    const string Form = "a list of keys [time, colour]";

    public override Gradient Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        Expect(reader, JsonTokenType.StartArray, Form);
        var keys = new List<GradientKey>();
        // The second Read steps from the key's bracket to its time. Any token but another bracket
        // ends the loop, and the check after it accepts only the end of the list.
        while (reader.Read() && reader.TokenType == JsonTokenType.StartArray && reader.Read())
        {
            Expect(reader, JsonTokenType.Number, Form);
            float time = reader.GetSingle();
            reader.Read();
            keys.Add(new GradientKey(time, ColorConverter.ReadColor(ref reader)));
            // ReadColor stops on the colour's last token, so one step must reach the end of the
            // key. A third element is refused.
            reader.Read();
            Expect(reader, JsonTokenType.EndArray, Form);
        }

        Expect(reader, JsonTokenType.EndArray, Form);
        return new Gradient(keys);
    }

    /// <summary>
    /// Elements typed as object are written by their runtime type, so the colour goes through
    /// ColorConverter and a key becomes [time, [r, g, b, a]].
    /// </summary>
    public override void Write(Utf8JsonWriter writer, Gradient value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, value.Keys.Select(key => new object[] { key.Time, key.Color }), options);
}
