/*
 * Turns the bytes of a designer file into a record and back, and rewords the serializer's errors
 * for designers. Parse looks ahead with KindOf to learn the class, then lets the serializer read
 * the same text from its start; abstract and interface members repeat this look-ahead through
 * PolymorphicConverter. Both directions share Options, whose modifiers give marked classes a
 * "kind" entry and keep members that could not be read back out of the written text. Describe is
 * meant for whoever catches the JsonException of a failed read.
 */
using System.Collections.Frozen;
using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;
using System.Text.Unicode;

namespace Vantor;

/// <summary>
/// The text form of designer data: JSON with comments, names in any case, enumerations by name, vectors and colours as arrays. Unknown and
/// duplicate names are errors. Wherever the class is open (the file itself, abstract and interface members), "kind" chooses it from the
/// closed table of classes marked <see cref="ContentKindAttribute"/>.
/// </summary>
public static class ContentJson
{
    const string KindName = "kind";

    /// <summary>
    /// Must agree with Options on commas and comments, because KindOf reads the text with these
    /// before the serializer does. Otherwise a comment above "kind" could fail in one pass and not
    /// in the other.
    /// </summary>
    static readonly JsonReaderOptions _ReaderOptions = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>
    /// The names are compared with exact case, unlike the names of fields. Two classes with the
    /// same kind name make ToDictionary throw, so the whole class fails to initialize.
    /// </summary>
    public static FrozenDictionary<string, Type> Kinds { get; } = GameTypes.MarkedWith<ContentKindAttribute>()
        .ToDictionary(kind => kind.Mark.Name ?? kind.Type.Name, kind => kind.Type)
        .ToFrozenDictionary();

    public static JsonSerializerOptions Options { get; } = new()
    {
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
        ReadCommentHandling = JsonCommentHandling.Skip,
        WriteIndented = true,
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { CarryKind, LeaveOutComputed } },
        Converters =
        {
            new JsonStringEnumConverter(),
            new PolymorphicConverter(),
            new NumbersConverter<Vector2>(2, numbers => new Vector2(numbers), vector => [vector.X, vector.Y]),
            new NumbersConverter<Vector3>(3, numbers => new Vector3(numbers), vector => [vector.X, vector.Y, vector.Z]),
            new NumbersConverter<Vector4>(4, numbers => new Vector4(numbers), vector => [vector.X, vector.Y, vector.Z, vector.W]),
            new ColorConverter(),
            new CurveConverter(),
            new GradientConverter(),
        },
    };

    public static object Parse(ReadOnlySpan<byte> text)
    {
        // Some editors begin each file with a byte order mark.
        if (text.StartsWith(Encoding.UTF8.Preamble))
            text = text[Encoding.UTF8.Preamble.Length..];
        if (!Utf8.IsValid(text))
            throw new JsonException("not saved as UTF-8");
        // Any kind fits here, since all are assignable to object. The result cannot be null,
        // because KindOf has already refused a text that does not begin with an object.
        return JsonSerializer.Deserialize(text, KindOf(new Utf8JsonReader(text, _ReaderOptions), typeof(object)), Options)!;
    }

    /// <summary>The text from which <see cref="Parse"/> creates the same record.</summary>
    /// <exception cref="NotSupportedException">Its class, or that of an open member, is not a content kind.</exception>
    [UnusedByGame]
    public static byte[] Write(object record) => JsonSerializer.SerializeToUtf8Bytes(record, MarkedClassOf(record), Options);

    /// <summary>Describes the mistake in one line, beginning with its position.</summary>
    public static string Describe(JsonException exception)
    {
        // Cuts off the position that the library appends, but keeps the full stop before it, which
        // patterns in InPlainWords rely on.
        string fault = exception.Message.Split([" Path: ", " LineNumber: "], StringSplitOptions.None)[0];
        fault = InPlainWords(fault, exception.Path ?? "");
        string member = exception.Path is null or "$" ? "" : $", {exception.Path.TrimStart('$', '.')}";
        return exception.LineNumber is { } line ? $"line {line + 1}{member}: {fault}" : fault;
    }

    /// <summary>The library's most common messages mention its own types, which a designer should not need to know.</summary>
    static string InPlainWords(string fault, string path)
    {
        if (Regex.Match(fault, @"could not be mapped .*\W(\w+)'\.$") is { Success: true } unknown)
            return $"{unknown.Groups[1]} has no such field";
        if (Regex.Match(fault, @"missing required properties[^:]*: (.*)\.$") is { Success: true } missing)
            return $"{missing.Groups[1]} must be given";
        if (Regex.Match(fault, "^Duplicate property '(.*)' encountered") is { Success: true } twice)
            return $"{twice.Groups[1]} is given twice";
        // Unwraps a nullable type: for System.Nullable`1[System.Int32], the groups are
        // System.Int32 and Int32. Other generic types do not match, and their message is returned
        // unchanged.
        if (Regex.Match(fault, @"could not be converted to (?:System\.Nullable`1\[)?([\w.+]*\b(\w+))\]?\.$") is not { Success: true } unfit)
            return fault;

        var type = GameTypes.All.FirstOrDefault(type => type.FullName == unfit.Groups[1].Value);
        // If the message names a record and the path ends in .count, the type of its property
        // Count decides the wording. Library types are not in GameTypes.All, so type stays null
        // for them and the name from the message is used.
        if (MemberAt(path, type) is { } member)
            type = Nullable.GetUnderlyingType(member.PropertyType) ?? member.PropertyType;
        return (type?.Name ?? unfit.Groups[2].Value) switch
        {
            nameof(Single) or nameof(Double) => "expected a number",
            nameof(Int32) or nameof(Int64) => "expected a whole number",
            nameof(Boolean) => "expected true or false",
            nameof(String) => "expected a text in quotes",
            var name when type is { IsEnum: true } => $"not a valid {name} ({string.Join(", ", Enum.GetNames(type))})",
            var name => $"not a valid {name}",
        };
    }

    /// <summary>If a constructor argument is invalid, the library reports the whole record instead.</summary>
    static PropertyInfo? MemberAt(string path, Type? record) => record?.GetProperty(
        path[(path.LastIndexOf('.') + 1)..], BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase);

    /// <summary>
    /// The type that an object names as its kind. The reader is passed by value, so that looking ahead does not move the caller's.
    /// </summary>
    static Type KindOf(Utf8JsonReader reader, Type wanted)
    {
        // A new reader, as from Parse, stands before the first token. One from ByKind is already
        // on the opening brace and must not move on.
        if (reader.TokenType == JsonTokenType.None)
            reader.Read();
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException("expected { with a \"kind\"");
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            bool isKind = reader.ValueTextEquals(KindName);
            reader.Read();
            if (isKind && reader.TokenType == JsonTokenType.String && reader.GetString() is { } name)
            {
                // An abstract member accepts only kinds that derive from or implement its type, so
                // a known name can still be wrong in this place.
                return Kinds.TryGetValue(name, out var type) && type.IsAssignableTo(wanted)
                    ? type
                    : throw new JsonException(type is null ? $"unknown kind '{name}'" : $"'{name}' is not a kind of {wanted.Name}");
            }

            // Jumps over a nested object or list as a whole, so that its own "kind" is not
            // mistaken for this one: {"child": {"kind": "A"}, "kind": "B"} gives B.
            reader.TrySkip();
        }

        throw new JsonException("\"kind\" is missing");
    }

    /// <summary>
    /// Must form names just as Kinds does, or written text could not be read back. A class derived
    /// from a marked one needs a mark of its own.
    /// </summary>
    static string? NameOf(Type type) =>
        type.GetCustomAttribute<ContentKindAttribute>(inherit: false) is { } mark ? mark.Name ?? type.Name : null;

    static Type MarkedClassOf(object record) => NameOf(record.GetType()) is null
        ? throw new NotSupportedException($"{record.GetType().Name} is not marked as a content kind, so it could not be read back.")
        : record.GetType();

    static void CarryKind(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object || NameOf(info.Type) is not { } name)
            return;
        // Without this entry, the serializer would refuse "kind" as an unknown name. The setter
        // does nothing, since the class is already chosen, but it must exist: LeaveOutComputed
        // silences members without one.
        var kind = info.CreateJsonPropertyInfo(typeof(string), KindName);
        kind.Get = _ => name;
        kind.Set = (_, _) => { };
        info.Properties.Insert(0, kind);
    }

    /// <summary>
    /// A member with neither a setter nor a matching constructor parameter cannot be restored from
    /// text. Without a getter, the serializer does not write it.
    /// </summary>
    static void LeaveOutComputed(JsonTypeInfo info)
    {
        foreach (var member in info.Properties.Where(member => member is { Set: null, AssociatedParameter: null }))
            member.Get = null;
    }

    sealed class PolymorphicConverter : JsonConverterFactory
    {
        /// <summary>
        /// Interfaces count as abstract too. Concrete classes do not match, so when ByKind passes
        /// the chosen class to the serializer, the call does not come back to this converter.
        /// </summary>
        public override bool CanConvert(Type type) =>
            type is { IsAbstract: true, IsGenericType: false } && Kinds.Values.Any(kind => kind.IsAssignableTo(type));

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(ByKind<>).MakeGenericType(type))!;

        sealed class ByKind<T> : ContentConverter<T>
        {
            /// <summary>
            /// KindOf works on a copy of the reader, so the serializer still starts at the opening
            /// brace and reads the object in full.
            /// </summary>
            public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
                (T?)JsonSerializer.Deserialize(ref reader, KindOf(reader, type), options);

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
                JsonSerializer.Serialize(writer, value, MarkedClassOf(value!), options);
        }
    }
}
