/*
 * Writes a player's points in the current holiday to the Score table and reads rankings back.
 * Places are computed by the queries, not stored, so a changed score needs no renumbering.
 */
using TamberLib.Progress.HolidayEvents;
using TamberLib.Progress.Players;
using TamberLib.State.Modules;

namespace Quill.Backend;

/// <summary>The players with the most points in each holiday, taken from the profiles. Players with equal points share a place.</summary>
public sealed class Leaderboards(BackendDatabase database)
{
    /// <summary>
    /// A place is one more than the number of higher scores on the board: 50, 40, 40 and 10 points
    /// give 1, 2, 2 and 4. Callers append to the where clause.
    /// </summary>
    const string Entries = """
        select (select count(*) + 1 from Score where Board = $1 and Points > own.Points), PlayerId, Name, Points
        from Score own where Board = $1
        """;

    public void Enter(ISharedLogic logic) => database.Change(db =>
    {
        if (logic.GetModule<HolidayEventModule>() is { CurrentEventId: { Length: > 0 } board, EventPoints: > 0 and var points })
        {
            string name = logic.GetModule<NicknameModule>().Username;
            db.Run("insert or replace into Score values ($1, $2, $3, $4)", board, logic.PlayerId, name, points);
        }
    });

    public void Remove(Guid playerId) => database.Change(db => db.Run("delete from Score where PlayerId = $1", playerId));

    /// <summary>
    /// The player's own entry is queried separately, so it is found even below the limit.
    /// </summary>
    public RetrieveResponse Retrieve(string board, Guid playerId, int limit) => new(
        QueryEntries($"{Entries} and PlayerId = $2", board, playerId).SingleOrDefault(),
        QueryEntries($"{Entries} order by Points desc limit $2", board, limit));

    List<UserEntry> QueryEntries(string sql, params object[] values) => database.Read(db =>
        db.QueryRows(row => new UserEntry(row.GetInt32(0), row.GetGuid(1), row.GetString(2), row.GetInt32(3)), sql, values));
}
