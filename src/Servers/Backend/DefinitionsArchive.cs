using System.Collections.Concurrent;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.Tables.Defs;

namespace Quill.Backend;

/// <summary>
/// The backend's current and earlier definitions. A game may send its commands only after the definitions have changed, and they are then
/// run with the prices and rewards that the player saw.
/// </summary>
public sealed class DefinitionsArchive
{
    readonly ConcurrentDictionary<int, Definitions> _Opened = new();
    readonly BackendDatabase _Database;

    public DefinitionsArchive(BackendDatabase database, Definitions current, uint rules)
    {
        _Database = database;
        Current = current;
        Package = current.ToPackage();
        database.Change(db =>
        {
            // Commands from other versions of the rules are never run with their old definitions.
            db.Run("delete from Definitions where Rules <> $1", rules);
            db.Run("insert or ignore into Definitions values ($1, $2, $3)", Package.Version, rules, Serializer.Serialize(Package));
        });
    }

    public Definitions Current { get; }

    /// <summary>The current definitions as games receive them.</summary>
    public DefsData Package { get; }

    /// <summary>Returns the current definitions for a version that this backend never had.</summary>
    public Definitions Find(int version)
    {
        if (version == Package.Version)
            return Current;
        if (_Opened.TryGetValue(version, out var earlier))
            return earlier;
        if (_Database.Read(db => db.QueryScalar("select Package from Definitions where Version = $1", version)) is not byte[] package)
            return Current;

        earlier = new Definitions();
        earlier.Apply(Serializer.Deserialize<DefsData>(package));
        return _Opened.GetOrAdd(version, earlier);
    }
}
