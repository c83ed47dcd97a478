using System.Collections;
using System.Text.Json;
using TamberLib.Remote.Backend;

namespace TamberLib.Tables.Defs;

/// <summary>Makes rows from other content, such as the files of the items. Every class that implements this is used.</summary>
public interface IDefinitionsSource
{
    /// <summary>Runs after the pages are read and before the maps by id are filled.</summary>
    void AddRows(Definitions defs, ContentFiles files);
}

/// <summary>
/// The designers' tables that the rules read. A table is a list of rows, with a map by <c>Id</c> where one is needed; each feature declares
/// its tables in a part of this class. The rows are in <c>content/Definitions/&lt;page&gt;.json</c>.
/// </summary>
public sealed partial class Definitions
{
    public const string Folder = "Definitions";

    readonly Dictionary<object, string> _Places = new(ReferenceEqualityComparer.Instance);

    /// <exception cref="ContentException">A file cannot be read, or contains an id twice.</exception>
    public static Definitions Load(ContentFiles files)
    {
        var defs = new Definitions();
        foreach (string path in files.List(Folder))
            defs.ReadPage(files, path);
        foreach (var source in GameTypes.Implementing<IDefinitionsSource>())
            ((IDefinitionsSource)Activator.CreateInstance(source)!).AddRows(defs, files);
        defs.OnAfterDeserialize();
        return defs;
    }

    /// <summary>Appends a row to the table for its class.</summary>
    /// <param name="place">Where a designer finds the source of the row, like "content/Items/gun_halberd.json".</param>
    public void Add(object row, string place)
    {
        var table = DefinitionTable.All.FirstOrDefault(table => table.RowType == row.GetType())
            ?? throw new ArgumentException($"No table holds rows of the class {row.GetType().Name}.", nameof(row));
        table.RowsIn(this).Add(row);
        _Places[row] = place;
    }

    /// <summary>The file and the row in it, for messages.</summary>
    public string PlaceOf(object row) => _Places.GetValueOrDefault(row) ?? $"a row of {row.GetType().Name}";

    /// <summary>Rebuilds the maps by id from the lists.</summary>
    public void OnAfterDeserialize()
    {
        foreach (var table in DefinitionTable.All)
        {
            if (table.MapIn(this) is not { } map)
                continue;

            map.Clear();
            foreach (object row in table.RowsIn(this))
            {
                string id = table.IdOf(row);
                if (map[id] is { } earlier)
                    throw new ContentException(PlaceOf(row), $"the id '{id}' is taken by {PlaceOf(earlier)}");
                map.Add(id, row);
            }
        }
    }

    /// <summary>
    /// Replaces the tables that a package from the backend holds, by the names of their row classes: all of them or none.
    /// </summary>
    public void Apply(IReadOnlyDictionary<string, string> pages)
    {
        var scratch = new Definitions();
        foreach (var table in DefinitionTable.All)
        {
            if (pages.TryGetValue(table.RowType.Name, out string? page))
                DefsParser.PopulateObject(page, table.RowsIn(scratch));
            else
                Copy(table.RowsIn(this), table.RowsIn(scratch));
        }

        scratch.OnAfterDeserialize();
        foreach (var table in DefinitionTable.All)
            Copy(table.RowsIn(scratch), table.RowsIn(this));
        OnAfterDeserialize();
    }

    /// <inheritdoc cref="Apply(IReadOnlyDictionary{string, string})"/>
    public void Apply(DefsData package)
    {
        Dictionary<string, string> pages = [];
        foreach (var (name, json) in (package.PageName ?? []).Zip(package.Json ?? []))
            pages[name ?? ""] = json ?? "";
        if (!DefinitionTable.All.Any(table => pages.ContainsKey(table.RowType.Name)))
            throw new JsonException("The package holds none of the tables.");
        Apply(pages);
    }

    /// <summary>
    /// All tables, as a backend sends them. The version is a checksum that is the same on every system, so equal versions mean equal
    /// tables.
    /// </summary>
    public DefsData ToPackage()
    {
        var tables = DefinitionTable.All.OrderBy(table => table.RowType.Name, StringComparer.Ordinal).ToList();
        List<string> names = tables.ConvertAll(table => table.RowType.Name);
        List<string> pages = tables.ConvertAll(table => DefsParser.Write(table.RowsIn(this)));
        return new() { PageName = names, Json = pages, Version = TextHash.Of(string.Concat(names.Concat(pages))) };
    }

    static void Copy(IList from, IList to)
    {
        to.Clear();
        foreach (object row in from)
            to.Add(row);
    }

    void ReadPage(ContentFiles files, string path)
    {
        string file = ContentFiles.DisplayPath(path + ContentFiles.DataEnding);
        string page = Path.GetFileName(path);

        // Two tables may share a page, each taking its own columns.
        var tables = DefinitionTable.All.Where(table => table.Page == page).ToList();
        if (tables.Count == 0)
            throw new ContentException(file, $"there is no table named '{page}'");

        var number = 0;
        foreach (var cells in ParseRows(files.ReadText(path + ContentFiles.DataEnding), file))
        {
            string place = $"{file}, row {++number}";
            try
            {
                DefsParser.RejectTypos(cells, [.. tables.Select(table => table.RowType)]);
                foreach (var table in tables)
                    Add(DefsParser.ReadRow(cells, table.RowType), place);
            }
            catch (JsonException exception)
            {
                string id = cells.ValueKind == JsonValueKind.Object && cells.TryGetProperty("id", out var cell) ? $" ({cell})" : "";
                throw new ContentException(place + id, exception.Message, exception);
            }
        }
    }

    static IEnumerable<JsonElement> ParseRows(string text, string file)
    {
        try
        {
            return DefsParser.Rows(text);
        }
        catch (JsonException exception)
        {
            throw new ContentException(file, ContentJson.Describe(exception), exception);
        }
    }
}
