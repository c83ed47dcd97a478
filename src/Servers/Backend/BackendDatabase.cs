using TamberLib.State.SaveSystem;

namespace Quill.Backend;

/// <summary>
/// The backend's SQLite file, for any thread. When a change returns, it is on the disk, and only then is the request answered.
/// </summary>
public sealed class BackendDatabase : IDisposable
{
    public const string FileName = "backend.sqlite";

    const string Schema = """
        create table if not exists Player (ShortId integer primary key, Id text not null unique,
            DeviceHash blob not null unique, SessionId integer not null, LastCommandTime integer not null, Profile blob not null);
        create table if not exists TimeTold (PlayerId text primary key, Latest integer not null);
        create table if not exists PublicProfile (Id text primary key, CreatedBy text not null, Data blob not null);
        create index if not exists PublicProfile_CreatedBy on PublicProfile (CreatedBy);
        create table if not exists Redemption (Code text not null, PlayerId text not null, SessionId integer not null,
            RequestNumber integer not null, Function text not null, Parameter text not null, IsUsed integer not null,
            primary key (Code, PlayerId));
        create table if not exists Delivery (PlayerId text not null, LetterId text not null, SessionId integer not null,
            RequestNumber integer not null, primary key (PlayerId, LetterId));
        create table if not exists Prepayment (PlayerId text not null, PriceId text not null, Count integer not null,
            primary key (PlayerId, PriceId));
        create table if not exists Score (Board text not null, PlayerId text not null, Name text not null, Points integer not null,
            primary key (Board, PlayerId));
        create index if not exists Score_Points on Score (Board, Points);
        create table if not exists Definitions (Version integer primary key, Rules integer not null, Package blob not null);
        """;

    readonly Lock _InUse = new();
    SaveDatabase _Database;

    public BackendDatabase(DataFolder data)
    {
        try
        {
            _Database = new SaveDatabase(data.PathOf(FileName), Schema);
        }
        catch (SaveException exception)
        {
            throw new PlainException($"The profiles cannot be opened, and were left as they are. {exception.Message}");
        }
    }

    public T Read<T>(Func<SaveDatabase, T> ask)
    {
        lock (_InUse)
            return ask(_Database);
    }

    /// <summary>Makes all of the changes or none. A nested change is part of the outer one.</summary>
    public void Change(Action<SaveDatabase> write)
    {
        lock (_InUse)
        {
            if (_Database.IsInTransaction)
            {
                write(_Database);
                return;
            }

            _Database.Run("begin");
            try
            {
                write(_Database);
                _Database.Run("commit");

                // The open file still has all profiles, but would take them with it when the server stops.
                if (!_Database.IsInPlace)
                {
                    _Database = _Database.Recreate();
                    Log.Error($"{_Database.FilePath} was deleted or replaced while the server was running, and has been recreated.");
                }
            }
            finally
            {
                if (_Database.IsInTransaction)
                    _Database.Run("rollback");
            }
        }
    }

    public void Dispose()
    {
        lock (_InUse)
            _Database.Dispose();
    }
}
