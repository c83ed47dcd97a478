using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text.Json;

namespace TamberLib.Tables.Defs;

/// <summary>
/// Reads a page: a JSON array of rows, whose names match the members of the row class, ignoring case. As in a spreadsheet, every cell may
/// be text, and an empty one means zero, the first value or nothing. Ticks may be written as a day like "2027-02-25".
/// </summary>
public static class DefsParser
{
    static readonly JsonDocumentOptions _Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };
    static readonly JsonSerializerOptions _Compact = new(ContentJson.Options) { WriteIndented = false };
    static readonly ConcurrentDictionary<Type, Dictionary<string, Column>> _Columns = new();

    /// <summary>Appends the rows of a page to a list. Columns that the row class lacks are ignored.</summary>
    /// <exception cref="JsonException">The text or one of its cells cannot be read.</exception>
    public static void PopulateObject(string value, IList target)
    {
        foreach (var cells in Rows(value))
            target.Add(ReadRow(cells, target.GetType().GenericTypeArguments[0]));
    }

    /// <summary>Writes a page that <see cref="PopulateObject"/> reads as these rows. Equal rows give equal text on every system.</summary>
    internal static string Write(IList rows) => JsonSerializer.Serialize(rows.Cast<object>().Select(CellsOf), _Compact);

    internal static IEnumerable<JsonElement> Rows(string page) =>
        JsonElement.Parse(page, _Lenient) is { ValueKind: JsonValueKind.Array } rows
            ? rows.EnumerateArray()
            : throw new JsonException("expected a list of rows in [ ]");

    internal static object ReadRow(JsonElement cells, Type rowType)
    {
        object row = Activator.CreateInstance(rowType)!;
        var columns = ColumnsOf(rowType);
        foreach (var cell in Cells(cells))
        {
            if (!columns.TryGetValue(cell.Name, out var column))
                continue;
            try
            {
                column.Set(row, ReadCell(cell.Value, column.Type));
            }
            catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException or JsonException)
            {
                throw new JsonException($"{cell.Name}: {cell.Value.GetRawText()} is not {InPlainWords(column.Type)}", exception);
            }
        }

        return row;
    }

    /// <summary>In our own files, a name that no row class has, or that occurs twice in a row, is a typing mistake.</summary>
    internal static void RejectTypos(JsonElement cells, Type[] rowTypes)
    {
        HashSet<string> names = new(StringComparer.OrdinalIgnoreCase);
        foreach (var cell in Cells(cells))
        {
            if (!names.Add(cell.Name))
                throw new JsonException($"{cell.Name} is given twice");
            if (!rowTypes.Any(type => ColumnsOf(type).ContainsKey(cell.Name)))
            {
                var known = rowTypes.SelectMany(type => ColumnsOf(type).Keys).Distinct().Select(JsonNamingPolicy.CamelCase.ConvertName);
                throw new JsonException($"there is no column '{cell.Name}' ({string.Join(", ", known)})");
            }
        }
    }

    internal static string? IdOf(object row) => ColumnsOf(row.GetType()).GetValueOrDefault("Id")?.Get(row) as string;

    static OrderedDictionary<string, object?> CellsOf(object row) => new(ColumnsOf(row.GetType())
        .OrderBy(column => column.Key, StringComparer.Ordinal)
        .Select(column => KeyValuePair.Create(column.Key, column.Value.Get(row)))
        .Where(cell => cell.Value is not null));

    static JsonElement.ObjectEnumerator Cells(JsonElement row) =>
        row.ValueKind == JsonValueKind.Object ? row.EnumerateObject() : throw new JsonException("expected a row in { }");

    static object? ReadCell(JsonElement cell, Type type)
    {
        if (type == typeof(string))
            return cell.ToString();
        if (type.IsArray)
            return ReadArray(cell, type.GetElementType()!);
        if (!type.IsAssignableTo(typeof(IConvertible)))
            return cell.Deserialize(type, ContentJson.Options);
        if (cell.ValueKind == JsonValueKind.Null)
            throw new FormatException();

        string text = cell.ToString();
        if (type.IsEnum)
            return text == "" ? Enum.GetValues(type).GetValue(0) : Enum.Parse(type, text);
        if (type == typeof(float) && text != "")
            return float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
        if (type == typeof(long) && DateTime.TryParseExact(text, "yyyy-MM-dd", CultureInfo.InvariantCulture, default, out var day))
            return day.Ticks;
        return text == "" ? Activator.CreateInstance(type) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
    }

    /// <summary>Reads a list, a list written as text, or a single element.</summary>
    static Array ReadArray(JsonElement cell, Type elementType)
    {
        JsonElement[] elements = cell.ToString() switch
        {
            "" => [],
            ['[', ..] list => [.. Rows(list)],
            _ => [cell],
        };
        var array = Array.CreateInstance(elementType, elements.Length);
        for (var i = 0; i < elements.Length; i++)
            array.SetValue(ReadCell(elements[i], elementType), i);
        return array;
    }

    static string InPlainWords(Type type) => Type.GetTypeCode(type) switch
    {
        _ when type.IsEnum => $"a valid {type.Name} ({string.Join(", ", Enum.GetNames(type))})",
        TypeCode.Int32 or TypeCode.Int64 => "a whole number",
        TypeCode.Single or TypeCode.Double or TypeCode.Decimal => "a number",
        TypeCode.Boolean => "true or false",
        _ => $"a valid {type.Name}",
    };

    static Dictionary<string, Column> ColumnsOf(Type rowType) => _Columns.GetOrAdd(rowType, static type =>
    {
        const BindingFlags members = BindingFlags.Instance | BindingFlags.Public;
        var columns = new Dictionary<string, Column>(StringComparer.OrdinalIgnoreCase);
        foreach (var field in type.GetFields(members))
            columns[field.Name] = new Column(field.FieldType, field.GetValue, field.SetValue);
        foreach (var property in type.GetProperties(members).Where(property => property.CanWrite))
            columns[property.Name] = new Column(property.PropertyType, property.GetValue, property.SetValue);
        return columns;
    });

    sealed record Column(Type Type, Func<object, object?> Get, Action<object, object?> Set);
}
