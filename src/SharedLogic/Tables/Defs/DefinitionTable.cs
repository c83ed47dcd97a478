/*
 * Finds by reflection, once, which public list fields of Definitions are tables, and pairs each
 * with the dictionary that holds the same row class. Definitions then goes through All to add,
 * index, copy and package rows without naming a feature's fields.
 */
using System.Collections;
using System.Reflection;
using TamberLib.Serialization;

namespace TamberLib.Tables.Defs;

/// <summary>One table of <see cref="Definitions"/>: the field of its list and, if it has one, of its map by id.</summary>
sealed class DefinitionTable
{
    readonly FieldInfo _List;
    readonly FieldInfo? _Map;

    DefinitionTable(FieldInfo list, FieldInfo[] fields)
    {
        _List = list;
        RowType = list.FieldType.GenericTypeArguments[0];
        Page = list.GetCustomAttribute<GooglePageRefAttribute>()!.PageName;
        // The match is by value type, not by field name or page, so ZephOfferDef gets its own map
        // although it shares a page with OfferDef. No match leaves the table without a map.
        _Map = Array.Find(fields, field => field.FieldType.GenericTypeArguments is [_, var value] && value == RowType);
    }

    public static IReadOnlyList<DefinitionTable> All { get; } = Describe(typeof(Definitions).GetFields());

    public Type RowType { get; }

    public string Page { get; }

    public IList RowsIn(Definitions defs) => (IList)_List.GetValue(defs)!;

    public IDictionary? MapIn(Definitions defs) => (IDictionary?)_Map?.GetValue(defs);

    public string IdOf(object row) => DefsParser.IdOf(row) ?? throw new InvalidOperationException($"{RowType.Name} has a map but no Id.");

    static DefinitionTable[] Describe(FieldInfo[] fields) =>
        [.. fields.Where(field => field.FieldType.IsAssignableTo(typeof(IList))).Select(list => new DefinitionTable(list, fields))];
}
