using System.Data;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;
using SQLitePCL;
using static SQLitePCL.raw;

namespace TamberLib.State.SaveSystem;

/// <summary>
/// A SQLite file that has been checked and that no other program can use. Every failure is a <see cref="SaveException"/>.
/// </summary>
/// <remarks>
/// Writes go into a log next to the file, which is the fastest way to have them safe on the disk. Backups and syncs often take only the file,
/// so the log is folded into it whenever there is a pause.
/// </remarks>
public sealed partial class SaveDatabase : IDisposable
{
    /// <summary>SQLite would take a shorter file for a new one, and delete the log that belongs to it.</summary>
    const int MinPageBytes = 512;

    const int SecondsToWaitForLock = 1;

    /// <summary>The log is folded in after so long without a write or, if writes never pause, after the longer time.</summary>
    static readonly TimeSpan _Pause = TimeSpan.FromSeconds(2), _MaxWait = TimeSpan.FromSeconds(30);

    /// <summary>The file's companions come first: a new file must never be paired with the log of an old one.</summary>
    static readonly string[] _Endings = ["-wal", "-shm", "-journal", ""];

    readonly string _Schema;
    readonly SqliteConnection _Connection;
    readonly Lock _InUse = new();
    readonly Timer _Folding;
    long? _OldestInLog;

    public SaveDatabase(string path, string schema)
    {
        FilePath = path;
        _Schema = schema;
        _Connection = Connect(path);
        _Folding = new Timer(_ => FoldLog());
        try
        {
            if (!File.Exists(path))
                Create();
            Open();
        }
        catch (Exception exception)
        {
            Dispose();
            if (exception is SqliteException or IOException or UnauthorizedAccessException)
                throw ToSaveException(exception);
            throw;
        }
    }

    public string FilePath { get; }

    public bool IsInTransaction => sqlite3_get_autocommit(_Connection.Handle) == 0;

    /// <summary>
    /// Whether the open file is still the one at its path. On Linux and macOS it can be deleted or replaced while it is open, and whatever is
    /// written to it then is lost.
    /// </summary>
    public bool IsInPlace
    {
        get
        {
            // SQLITE_FCNTL_HAS_MOVED; Windows does not know it, and needs no answer.
            const int AskIfMoved = 20;
            int hasMoved = 0;
            lock (_InUse)
                _ = FileControl(_Connection.Handle!, 0, AskIfMoved, ref hasMoved);
            return hasMoved == 0;
        }
    }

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
    public int Run(string sql, params object?[] values) => Execute(sql, values, command =>
    {
        int rows = command.ExecuteNonQuery();
        FoldLogSoon();
        return rows;
    });

    /// <summary>The first cell of the result; null when it has no rows.</summary>
    public object? QueryScalar(string sql, params object?[] values) => Execute(sql, values, command => command.ExecuteScalar());

    public List<T> QueryRows<T>(Func<SqliteDataReader, T> read, string sql, params object?[] values) => Execute(sql, values, command =>
    {
        using var reader = command.ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    });

    /// <summary>
    /// Writes everything into a new file at the same path, and sets aside a file that has taken its place. This database is then closed.
    /// </summary>
    public SaveDatabase Recreate()
    {
        string unfinished = FilePath + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
            Delete(unfinished);
            Run("vacuum into $1", unfinished);

            // The log is still at its path, and must not be paired with the file that is set aside.
            FoldLog();
            if (File.Exists(FilePath) || HasLog)
                Log.Warning($"{FilePath} was replaced while it was in use. The file that took its place is kept as {SetAside(FilePath)}.");
            File.Move(unfinished, FilePath);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw ToSaveException(exception);
        }

        // From now on the log at this path belongs to the new file.
        KeepLog();
        var recreated = new SaveDatabase(FilePath, _Schema);
        Dispose();
        return recreated;
    }

    /// <summary>Until the next write, file and log stay as they are, even when the file is closed.</summary>
    public void KeepLog()
    {
        lock (_InUse)
        {
            _Folding.Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
            _OldestInLog = null;
            FoldWhenClosed(false);
        }
    }

    /// <summary>Closing the file also folds in its log, unless that is kept.</summary>
    public void Dispose()
    {
        lock (_InUse)
        {
            _Folding.Dispose();

            // On closing, SQLite leaves the log of a replaced file, and it would spoil the one that has taken its place.
            if (_OldestInLog is not null)
                FoldLog();
            _Connection.Dispose();
        }
    }

    /// <summary>The package that wraps the library leaves this function out.</summary>
    [LibraryImport("e_sqlite3", EntryPoint = "sqlite3_file_control")]
    private static partial int FileControl(sqlite3 database, nint name, int operation, ref int answer);

    static SqliteConnection Connect(string path) =>
        new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = SecondsToWaitForLock }.ToString());

    static void Delete(string path)
    {
        foreach (string ending in _Endings)
            File.Delete(path + ending);
    }

    /// <summary>Completes the file under another name first, so that an empty one under the real name can only mean damage.</summary>
    void Create()
    {
        if (HasLog)
            throw new SaveException(SaveFault.Damaged, $"{FilePath} is missing, and only its log is left.");

        string unfinished = FilePath + ".new";
        Delete(unfinished);
        using (var connection = Connect(unfinished))
        {
            connection.Open();
            foreach (string step in (string[])["pragma journal_mode = off", $"begin; {_Schema} commit;"])
            {
                using var command = new SqliteCommand(step, connection);
                command.ExecuteNonQuery();
            }
        }

        File.Move(unfinished, FilePath);
    }

    void Open()
    {
        // The last page may be incomplete only while the log still holds it.
        long length = new FileInfo(FilePath).Length;
        if (length < MinPageBytes || (length % MinPageBytes != 0 && !HasLog))
            throw new SaveException(SaveFault.Damaged, $"{FilePath} is cut short.");

        _Connection.Open();
        KeepLog();
        _ = QueryScalar("pragma locking_mode = exclusive");
        if (QueryScalar("pragma quick_check(1)") is string finding and not "ok")
            throw new SaveException(SaveFault.Damaged, $"{FilePath}: {finding.ReplaceLineEndings(" ")}");

        // Nothing has been written up to this point, not even by folding in the log, so a damaged file is left as it was found.
        Run("pragma journal_mode = wal");
        Run($"pragma synchronous = full; {_Schema}");
    }

    void FoldWhenClosed(bool folds) =>
        _ = sqlite3_db_config(_Connection.Handle, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, folds ? 0 : 1, out _);

    void FoldLogSoon()
    {
        FoldWhenClosed(true);
        _OldestInLog ??= Stopwatch.GetTimestamp();
        var left = _MaxWait - Stopwatch.GetElapsedTime(_OldestInLog.Value);
        _Folding.Change(TimeSpan.FromTicks(Math.Clamp(left.Ticks, 0, _Pause.Ticks)), Timeout.InfiniteTimeSpan);
    }

    /// <summary>
    /// Writes the log into the file and empties it: an old log, left behind by a crash, would spoil a newer file that somebody has put in
    /// place of this one.
    /// </summary>
    void FoldLog()
    {
        lock (_InUse)
        {
            // The end of a transaction sets the timer again.
            if (_Connection.State != ConnectionState.Open || IsInTransaction)
                return;
            try
            {
                _ = QueryScalar("pragma wal_checkpoint(truncate)");
                _OldestInLog = null;
            }
            catch (SaveException exception)
            {
                Log.Once(LogLevel.Warning, $"The newest data is safe, but only in {FilePath}-wal: {exception.Message}");
            }
        }
    }

    T Execute<T>(string sql, object?[] values, Func<SqliteCommand, T> execute)
    {
        lock (_InUse)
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
                throw ToSaveException(exception);
            }
        }
    }

    SaveException ToSaveException(Exception exception)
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
