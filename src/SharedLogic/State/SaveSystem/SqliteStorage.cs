using System.Threading.Tasks;
using Microsoft.Data.Sqlite;
using TamberLib.Remote.Backend;
using static TamberLib.State.SaveSystem.StorageExtensions;

namespace TamberLib.State.SaveSystem;

/// <summary>
/// The save store: one SQLite file. When a write returns, its data is on the disk, and after a power cut the last complete write is still
/// there.
/// </summary>
public sealed class SqliteStorage : IStorage
{
    public const string FileName = "database.sqlite";

    const string Schema = """
        create table if not exists Command (SerialNumber integer primary key not null, SerializedCommandData blob,
            SharedLogicCrc bigint, DefinitionsVersion bigint, Hash integer, Timestamp bigint);
        create unique index if not exists Command_SerialNumber on Command (SerialNumber);
        create table if not exists UserProfile (Id integer primary key not null, Data blob);
        create table if not exists StringPair (Key varchar primary key not null, Value varchar);
        create unique index if not exists StringPair_Key on StringPair (Key);
        """;

    readonly MessageCoder _Coder;
    readonly SaveThread _Thread;
    SaveDatabase _Database;
    bool _InTransaction;

    /// <summary>
    /// Null after any other use of the database. Online every frame asks for this, and must not wait while the log is folded in.
    /// </summary>
    bool? _HasCommands;

    /// <summary>Opens the store in a folder, or creates it there.</summary>
    public SqliteStorage(string folder, MessageCoder coder)
    {
        _Database = new SaveDatabase(Path.Combine(folder, FileName), Schema);
        _Coder = coder;
        _Thread = new SaveThread();
    }

    public byte[]? UserProfile
    {
        get
        {
            if (SignedProfile is not { } signed)
                return null;
            return _Coder.CheckSignature(signed) ? MessageCoder.GetData(signed) : throw BadSignature();
        }
        set
        {
            if (value is not null)
                Database.Run("insert or replace into UserProfile values (1, $1)", _Coder.AddSignature(value));
        }
    }

    public bool IsStorageEmpty => SignedProfile is null;

    public bool IsUserProfileCorrupted => !_Coder.CheckSignature(SignedProfile);

    public bool IsHaveAnyCommands => _HasCommands ??= Database.QueryScalar("select 1 from Command limit 1") is long;

    public int FirstCommandSerial => (int)(Database.QueryScalar("select min(SerialNumber) from Command") as long? ?? 0);

    public int LastCommandSerial => (int)(Database.QueryScalar("select max(SerialNumber) from Command") as long? ?? 0);

    internal SaveDatabase Database
    {
        get
        {
            _Thread.Wait();
            _HasCommands = null;
            return _Database;
        }
    }

    byte[]? SignedProfile => Database.QueryScalar("select Data from UserProfile where Id = 1") switch
    {
        null or DBNull => null,
        var data => data as byte[] ?? [],
    };

    /// <summary>Renames the files of an unusable store, so that a new one can be created and the old one might still be rescued.</summary>
    /// <returns>The new path.</returns>
    public static string SetAside(string folder) => SaveDatabase.SetAside(Path.Combine(folder, FileName));

    public Task Save(Lazy<ProfileSave> save)
    {
        _HasCommands = null;
        return _Thread.Run(() =>
        {
            var (profile, commands) = save.Value;

            // Checked first, since a full disk that refuses the write would hide it.
            if (!_Database.IsInPlace)
                throw new SaveException(SaveFault.Replaced, $"{_Database.FilePath} was deleted or replaced while the game was running.");
            this.InTransaction(() =>
            {
                Array.ForEach(commands, AddCommand);
                UserProfile = profile;
            });
        });
    }

    public void Recreate() => _Database = Database.Recreate();

    public void BeginTransaction()
    {
        var database = Database;
        if (_InTransaction)
            throw new InvalidOperationException("Cannot begin a transaction while already in a transaction.");
        database.Run("begin transaction");
        _InTransaction = true;
    }

    public void Commit()
    {
        if (_InTransaction)
            Database.Run("commit");
        _InTransaction = false;
    }

    public void Rollback()
    {
        _InTransaction = false;

        // After some failures, such as a full disk, SQLite has already rolled back.
        if (Database.IsInTransaction)
            Database.Run("rollback");
    }

    public void AddCommand(StoredCommand cmd) => Database.Run("insert into Command values ($1, $2, $3, $4, $5, $6)",
        cmd.SerialNumber, cmd.SerializedCommandData, cmd.SharedLogicCrc, cmd.DefinitionsVersion, cmd.Hash, cmd.Timestamp);

    public List<StoredCommand> GetCommands(int serialFrom, int serialTo) => Database.QueryRows(ReadCommand, """
        select SerialNumber, SerializedCommandData, SharedLogicCrc, DefinitionsVersion, Hash, Timestamp
        from Command where SerialNumber between $1 and $2 order by SerialNumber
        """, serialFrom, serialTo);

    public int RemoveCommandsRange(int serialFrom, int serialTo) => serialFrom == 0 && serialTo == 0
        ? 0
        : Database.Run("delete from Command where SerialNumber between $1 and $2", serialFrom, serialTo);

    public void SetString(string key, string? val)
    {
        if (GetString(key, "") != val)
            Database.Run("insert or replace into StringPair values ($1, $2)", key, _Coder.SignString(val));
    }

    public string GetString(string key, string defaultValue) => CheckedString(key) ?? defaultValue;

    public bool IsStringCorrupted(string key) => CheckedString(key) is null;

    public void Dispose()
    {
        _Thread.Dispose();
        _Database.Dispose();
    }

    static StoredCommand ReadCommand(SqliteDataReader row) => new(
        SerialNumber: row.GetInt32(0),
        SerializedCommandData: row.GetValue(1) as byte[],
        SharedLogicCrc: (uint)row.GetInt64(2),
        DefinitionsVersion: (uint)row.GetInt64(3),
        Hash: row.IsDBNull(4) ? null : row.GetInt32(4),
        Timestamp: row.GetInt64(5));

    string? SignedString(string key) => Database.QueryScalar("select Value from StringPair where Key = $1", key) as string;

    string? CheckedString(string key) =>
        SignedString(key) is { } signed && _Coder.CheckStringSignature(signed, out string text) ? text : null;

    SaveException BadSignature()
    {
        // The player may have restored a backup beside the log of a newer file, which would spoil it.
        Database.KeepLog();

        // Damage hardly ever hits both the profile and the player's id; another key always does.
        return SignedString(PlayerIdKey) is not null && IsStringCorrupted(PlayerIdKey)
            ? new SaveException(SaveFault.OtherKey, $"{_Database.FilePath}: the profile was signed with another key.")
            : new SaveException(SaveFault.Damaged, $"{_Database.FilePath}: the profile does not match its signature.");
    }
}
