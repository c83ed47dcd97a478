using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using TamberLib.Serialization;
using TamberLib.State.Modules;

namespace Quill.Backend;

/// <summary>A player as the backend knows them.</summary>
/// <param name="SessionId">That of the last login; whoever has an earlier one is turned away.</param>
public sealed record Account(Guid Id, int ShortId, long SessionId, DateTime LastCommandTime);

/// <summary>The players and their profiles. An account belongs to the device that made it: its id is public, the device's is not.</summary>
public sealed class Accounts(BackendDatabase database, TimeProvider time)
{
    public Account? Find(string deviceId) => database.Read(db => db.AskRows(
        ReadAccount, "select Id, ShortId, SessionId, LastCommandTime from Player where DeviceHash = $1", HashOf(deviceId)))
        .SingleOrDefault();

    public int? ShortIdOf(Guid id) => (int?)database.Read(db => (long?)db.Ask("select ShortId from Player where Id = $1", id));

    public Account Create(string deviceId)
    {
        var id = Guid.NewGuid();
        byte[] profile = Serializer.Serialize(DefaultStateFactory.MakeDefaultState(id));
        database.Change(db => db.Run(
            "insert into Player (Id, DeviceHash, SessionId, LastCommandTime, Profile) values ($1, $2, $3, $4, $5)",
            id, HashOf(deviceId), NewSessionId(), time.GetUtcNow().UtcTicks, profile));
        return Find(deviceId)!;
    }

    public Account OpenSession(Account account)
    {
        long session = NewSessionId();
        database.Change(db => db.Run("update Player set SessionId = $1 where Id = $2", session, account.Id));
        return account with { SessionId = session };
    }

    public byte[] ProfileOf(Account account) =>
        database.Read(db => (byte[])db.Ask("select Profile from Player where Id = $1", account.Id)!);

    public void Keep(Account account, byte[] profile, DateTime lastCommandTime) => database.Change(db =>
        db.Run("update Player set Profile = $1, LastCommandTime = $2 where Id = $3", profile, lastCommandTime.Ticks, account.Id));

    static byte[] HashOf(string deviceId) => SHA256.HashData(Encoding.UTF8.GetBytes(deviceId));

    /// <summary>Odd, since 0 means none.</summary>
    static long NewSessionId() => BitConverter.ToInt64(RandomNumberGenerator.GetBytes(sizeof(long))) | 1;

    static Account ReadAccount(SqliteDataReader row) =>
        new(row.GetGuid(0), row.GetInt32(1), row.GetInt64(2), new DateTime(row.GetInt64(3), DateTimeKind.Utc));
}
