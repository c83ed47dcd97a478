using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantor;

/// <summary>Content is written by people and only read by the game.</summary>
abstract class ReadingConverter<T> : JsonConverter<T>
{
    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        throw new NotSupportedException($"{typeof(T).Name} is only read from content, never written.");

    protected static float[] ReadNumbers(ref Utf8JsonReader reader, int least, int most)
    {
        var numbers = new List<float>(most);
        if (reader.TokenType == JsonTokenType.StartArray)
        {
            while (reader.Read() && reader.TokenType == JsonTokenType.Number)
                numbers.Add(reader.GetSingle());
        }

        return reader.TokenType == JsonTokenType.EndArray && numbers.Count >= least && numbers.Count <= most
            ? [.. numbers]
            : throw new JsonException($"expected {(least == most ? least : $"{least} to {most}")} numbers in [ ]");
    }

    protected static void Expect(in Utf8JsonReader reader, JsonTokenType token, string what)
    {
        if (reader.TokenType != token)
            throw new JsonException($"expected {what}");
    }
}

sealed class NumbersConverter<T>(int count, Func<float[], T> make) : ReadingConverter<T>
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => make(ReadNumbers(ref reader, count, count));
}

/// <summary>"#RRGGBB", "#RRGGBBAA", [r, g, b] or [r, g, b, a].</summary>
sealed class ColorConverter : ReadingConverter<Color>
{
    public static Color ReadColor(ref Utf8JsonReader reader)
    {
        if (reader.TokenType == JsonTokenType.String)
            return Color.TryParse(reader.GetString(), out var color) ? color : throw new JsonException("expected a colour like #RRGGBB");
        float[] numbers = ReadNumbers(ref reader, 3, 4);
        return new Color(numbers[0], numbers[1], numbers[2], numbers.Length > 3 ? numbers[3] : 1);
    }

    public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => ReadColor(ref reader);
}

/// <summary>A number; or keys [time, value], joined by straight lines; or keys [time, value, slope in, slope out].</summary>
sealed class CurveConverter : ReadingConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number)
            return Curve.Constant(reader.GetSingle());
        Expect(reader, JsonTokenType.StartArray, "a number or a list of keys");
        var keys = new List<float[]>();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            keys.Add(ReadNumbers(ref reader, 2, 4));
        return keys.All(key => key.Length == 2)
            ? Curve.Through([.. keys.Select(key => (key[0], key[1]))])
            : new Curve(keys.Select(key => new CurveKey(key[0], key[1], key.ElementAtOrDefault(2), key.ElementAtOrDefault(3))));
    }
}

/// <summary>Keys [time, colour].</summary>
sealed class GradientConverter : ReadingConverter<Gradient>
{
    const string Form = "a list of keys [time, colour]";

    public override Gradient Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        Expect(reader, JsonTokenType.StartArray, Form);
        var keys = new List<GradientKey>();
        while (reader.Read() && reader.TokenType == JsonTokenType.StartArray && reader.Read())
        {
            Expect(reader, JsonTokenType.Number, Form);
            float time = reader.GetSingle();
            reader.Read();
            keys.Add(new GradientKey(time, ColorConverter.ReadColor(ref reader)));
            reader.Read();
            Expect(reader, JsonTokenType.EndArray, Form);
        }

        Expect(reader, JsonTokenType.EndArray, Form);
        return new Gradient(keys);
    }
}
