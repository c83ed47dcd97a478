using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace TamberLib.State.SaveSystem;

/// <summary>
/// A SQLite file that has been checked and that no other program can use. Every failure is a <see cref="SaveException"/>.
/// </summary>
public sealed class SaveDatabase : IDisposable
{
    /// <summary>SQLite would take a shorter file for a new one, and delete the log that belongs to it.</summary>
    const int SmallestPage = 512;

    const int SecondsToWaitForLock = 1;

    /// <summary>The file's companions come first: a new file must never be paired with the log of an old one.</summary>
    static readonly string[] _Endings = ["-wal", "-shm", "-journal", ""];

    readonly SqliteConnection _Connection;

    public SaveDatabase(string path, string schema)
    {
        FilePath = path;
        _Connection = Connect(path);
        try
        {
            if (!File.Exists(path))
                Create(schema);
            Open(schema);
        }
        catch (Exception exception)
        {
            _Connection.Dispose();
            if (exception is SqliteException or IOException or UnauthorizedAccessException)
                throw Explain(exception);
            throw;
        }
    }

    public string FilePath { get; }

    public bool IsInTransaction => sqlite3_get_autocommit(_Connection.Handle) == 0;

    bool HasLog => new FileInfo(FilePath + "-wal") is { Exists: true, Length: > 0 };

    public static string SetAside(string path)
    {
        string aside = Enumerable.Range(1, int.MaxValue - 1)
            .Select(number => Path.ChangeExtension(path, $"old-{number}{Path.GetExtension(path)}"))
            .First(name => !_Endings.Any(ending => File.Exists(name + ending)));
        foreach (string ending in _Endings.Where(ending => File.Exists(path + ending)))
            File.Move(path + ending, aside + ending);
        return aside;
    }

    /// <summary>
    /// The values replace $1, $2 and so on. Returns the number of rows changed. A statement that returns rows, as some pragmas do, must be
    /// the last: failures after it go unnoticed.
    /// </summary>
    public int Run(string sql, params object?[] values) => Execute(sql, values, command => command.ExecuteNonQuery());

    /// <summary>The first cell of the result; null when it has no rows.</summary>
    public object? Ask(string sql, params object?[] values) => Execute(sql, values, command => command.ExecuteScalar());

    public List<T> AskRows<T>(Func<SqliteDataReader, T> read, string sql, params object?[] values) => Execute(sql, values, command =>
    {
        using var reader = command.ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    });

    public void Dispose() => _Connection.Dispose();

    static SqliteConnection Connect(string path) =>
        new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = SecondsToWaitForLock }.ToString());

    // Completed under another name first, so that an empty file under the real name can only mean damage.
    void Create(string schema)
    {
        if (HasLog)
            throw new SaveException(SaveFault.Damaged, $"{FilePath} is missing, and only its log is left.");

        string unfinished = FilePath + ".new";
        foreach (string ending in _Endings)
            File.Delete(unfinished + ending);
        using (var connection = Connect(unfinished))
        {
            connection.Open();
            foreach (string step in (string[])["pragma journal_mode = off", $"begin; {schema} commit;"])
            {
                using var command = new SqliteCommand(step, connection);
                command.ExecuteNonQuery();
            }
        }

        File.Move(unfinished, FilePath);
    }

    void Open(string schema)
    {
        // The last page may be incomplete only while the log still holds it.
        long length = new FileInfo(FilePath).Length;
        if (length < SmallestPage || (length % SmallestPage != 0 && !HasLog))
            throw new SaveException(SaveFault.Damaged, $"{FilePath} is cut short.");

        _Connection.Open();
        Run("pragma locking_mode = exclusive");
        if (Ask("pragma quick_check(1)") is string finding and not "ok")
            throw new SaveException(SaveFault.Damaged, $"{FilePath}: {finding.ReplaceLineEndings(" ")}");

        // Nothing has been written up to this point, so a damaged file is left as it was found.
        Run("pragma journal_mode = wal");
        Run($"pragma synchronous = full; {schema}");
    }

    T Execute<T>(string sql, object?[] values, Func<SqliteCommand, T> execute)
    {
        try
        {
            using var command = new SqliteCommand(sql, _Connection);
            for (var i = 0; i < values.Length; i++)
                command.Parameters.AddWithValue($"${i + 1}", values[i] ?? DBNull.Value);
            return execute(command);
        }
        catch (SqliteException exception)
        {
            throw Explain(exception);
        }
    }

    SaveException Explain(Exception exception)
    {
        var fault = (exception as SqliteException)?.SqliteErrorCode switch
        {
            SQLITE_FULL => SaveFault.DiskFull,
            SQLITE_BUSY or SQLITE_LOCKED => SaveFault.Locked,
            SQLITE_CORRUPT or SQLITE_NOTADB or SQLITE_ERROR or SQLITE_CONSTRAINT => SaveFault.Damaged,
            _ => SaveFault.Inaccessible,
        };
        return new SaveException(fault, $"{FilePath}: {exception.Message}", exception);
    }
}
