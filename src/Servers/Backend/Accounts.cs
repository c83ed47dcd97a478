using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using TamberLib.Serialization;
using TamberLib.State.Modules;

namespace Quill.Backend;

/// <summary>A player as the backend knows them.</summary>
/// <param name="SessionId">The session of the last login. Requests with an earlier one are rejected.</param>
/// <param name="LatestTimeTold">The latest time sent to the player's game, which sets its clock by every response. This server's clock may
/// have been set back since.</param>
public sealed record Account(Guid Id, int ShortId, long SessionId, DateTime LastCommandTime, DateTime LatestTimeTold);

/// <summary>
/// The players and their profiles. An account belongs to the device that created it. The account's id is public, the device's id is not.
/// </summary>
public sealed class Accounts(BackendDatabase database, TimeProvider time)
{
    const string FindByDevice = """
        select Id, ShortId, SessionId, LastCommandTime, coalesce(Latest, LastCommandTime) from Player left join TimeTold on PlayerId = Id
        where DeviceHash = $1
        """;

    const int MinShortId = 100_000_000, MaxShortId = 999_999_999;

    /// <summary>
    /// Most responses send a time close to the one already stored for the account. Smaller differences than this are not stored.
    /// </summary>
    static readonly TimeSpan _BetweenNotes = TimeSpan.FromMinutes(1);

    public Account? Find(string deviceId) =>
        database.Read(db => db.QueryRows(ReadAccount, FindByDevice, HashOf(deviceId))).SingleOrDefault();

    public int? ShortIdOf(Guid id) => (int?)database.Read(db => (long?)db.QueryScalar("select ShortId from Player where Id = $1", id));

    public bool Exists(PlayerName player) => database.Read(db =>
        db.QueryScalar("select 1 from Player where Id = $1 or ShortId = $2", player.Id, player.ShortId) is not null);

    /// <summary>
    /// Numbers are random, not consecutive. Otherwise, after a backup was restored, the next new player would get the number of a player
    /// missing from it, along with any ban or letter for that player.
    /// </summary>
    public Account Create(string deviceId)
    {
        var id = Guid.NewGuid();
        byte[] profile = Serializer.Serialize(DefaultStateFactory.MakeDefaultState(id));
        database.Change(db =>
        {
            int shortId;
            do
            {
                shortId = RandomNumberGenerator.GetInt32(MinShortId, MaxShortId + 1);
            }
            while (db.QueryScalar("select 1 from Player where ShortId = $1", shortId) is not null);

            db.Run("insert into Player (ShortId, Id, DeviceHash, SessionId, LastCommandTime, Profile) values ($1, $2, $3, $4, $5, $6)",
                shortId, id, HashOf(deviceId), NewSessionId(), time.GetUtcNow().UtcTicks, profile);
        });
        return Find(deviceId)!;
    }

    public Account OpenSession(Account account)
    {
        long session = NewSessionId();
        database.Change(db => db.Run("update Player set SessionId = $1 where Id = $2", session, account.Id));
        return account with { SessionId = session };
    }

    /// <summary>
    /// Call this before a response tells the player's game the time. If this server's clock was set back, the game's next commands may have
    /// either the old or the new time.
    /// </summary>
    public Account NoteTimeTold(Account account, DateTime now)
    {
        if (now >= account.LastCommandTime && now - account.LatestTimeTold < _BetweenNotes)
            return account;
        var noted = account with
        {
            LastCommandTime = Earlier(account.LastCommandTime, now),
            LatestTimeTold = Later(account.LatestTimeTold, now),
        };
        database.Change(db =>
        {
            db.Run("update Player set LastCommandTime = $1 where Id = $2", noted.LastCommandTime.Ticks, account.Id);
            db.Run("insert or replace into TimeTold values ($1, $2)", account.Id, noted.LatestTimeTold.Ticks);
        });
        return noted;
    }

    public byte[] ProfileOf(Account account) =>
        database.Read(db => (byte[])db.QueryScalar("select Profile from Player where Id = $1", account.Id)!);

    public void Save(Account account, byte[] profile) => database.Change(db =>
        db.Run("update Player set Profile = $1, LastCommandTime = $2 where Id = $3", profile, account.LastCommandTime.Ticks, account.Id));

    static DateTime Earlier(DateTime one, DateTime other) => one < other ? one : other;

    static DateTime Later(DateTime one, DateTime other) => one > other ? one : other;

    static byte[] HashOf(string deviceId) => SHA256.HashData(Encoding.UTF8.GetBytes(deviceId));

    /// <summary>Always odd, because 0 means no session.</summary>
    static long NewSessionId() => BitConverter.ToInt64(RandomNumberGenerator.GetBytes(sizeof(long))) | 1;

    static Account ReadAccount(SqliteDataReader row) => new(row.GetGuid(0), row.GetInt32(1), row.GetInt64(2), TimeIn(row, 3), TimeIn(row, 4));

    static DateTime TimeIn(SqliteDataReader row, int column) => new(row.GetInt64(column), DateTimeKind.Utc);
}
