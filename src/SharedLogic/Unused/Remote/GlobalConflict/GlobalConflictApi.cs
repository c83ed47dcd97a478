/*
 * Describes the calls of a conflict service as one interface per area, which GlobalConflictApi
 * gathers as properties. The calls in those interfaces return nothing and hand their outcome to a
 * callback, whose arguments have no place for an error. GlobalConflictApiTypes gives each of these
 * calls a number, so a call added to an interface needs a number there too. The node picker stands
 * apart: it returns its choice directly and has no number.
 */
using TamberLib.Remote.Backend;

namespace TamberLib.Remote.GlobalConflict;

/// <summary>The calls of a conflict service.</summary>
[UnusedByGame]
public abstract class GlobalConflictApi
{
    /// <summary>
    /// These properties are null until something sets them, so a caller must allow for an area that
    /// is not provided.
    /// </summary>
    public IConflictsSchedule? ConflictsScheduleApi { get; set; }
    public IPlayers? PlayersApi { get; set; }
    public IDonationStage? DonationApi { get; set; }
    public IBattle? BattleApi { get; set; }
    public ILeaderboards? LeaderboardsApi { get; set; }
    public IConflictResults? ConflictResultsApi { get; set; }
    public IPointOfInterest? PointOfInterestApi { get; set; }
    public IDebug? DebugApi { get; set; }
}

[UnusedByGame]
public interface IConflictsSchedule
{
    void GetCurrentConflict(Action<GlobalConflictState> callback);
}

[UnusedByGame]
public interface IPlayers
{
    /// <summary>
    /// The conflict comes first here, but the user comes first in GetPlayer. Both are strings, so
    /// swapped arguments still compile.
    /// </summary>
    void Register(string conflictId, string userId, string teamId, Action<PlayerState> callback);
    void GetPlayer(string userId, string conflictId, Action<PlayerState> callback);
    void GetTeamPlayersStat(string conflict, Action<TeamPlayersStat> callback);
    void SetName(string userId, string name, Action callback);
}

[UnusedByGame]
public interface IDonationStage
{
    void Donate(string userId, int amount, Action callback);
}

[UnusedByGame]
public interface IBattle
{
    void RegisterBattleResult(string playerId, int nodeId, bool win, decimal winMod, decimal loseMod, Action callback);
}

[UnusedByGame]
public interface ILeaderboards
{
    void GetDonationTopMyPosition(string userId, bool myTeamOnly, string conflictId, Action<long> callback);
    void GetDonationTop(string conflictId, string team, int page, int pageSize, Action<PlayerState[]> callback);
    void GetWinPointsTopMyPosition(string userId, bool myTeamOnly, string conflictId, Action<long> callback);
    void GetWinPointsTop(string conflictId, string teamId, int page, int pageSize, Action<PlayerState[]> callback);
}

[UnusedByGame]
public interface IConflictResults
{
    void GetResult(string conflictId, Action<ConflictResult> callback);
}

[UnusedByGame]
public interface IPointOfInterest
{
    void GetTeamPointsOfInterest(string conflictId, string teamId, Action<PointOfInterest[]> callback);
    void DeployPointOfInterest(string conflictId, string playerId, string team, int nodeId, string poiId, Action<bool> callback);
}

[UnusedByGame]
public interface IDebug
{
    void AddTime(int secondsToAdd, Action callback);
    void StartConflict(string id, Action<string> callback);
    void StartConflict(GlobalConflictState prototype, Action<string> callback);
    void ListConflictPrototypes(Action<string[]> callback);
}

/// <summary>Chooses the node for a point that no player places.</summary>
[UnusedByGame]
public interface IPointOfInterestNodePicker
{
    NodeState PickNode(GlobalConflictState conflict, string team, PointOfInterest poi, DeployedPointsOfInterest deployed);
}

/// <summary>The numbers of the calls in a <see cref="TypedApiCall"/>.</summary>
[UnusedByGame]
public static class GlobalConflictApiTypes
{
    /// <summary>
    /// Each area has its own hundred, and its calls count up in the order of the interface:
    /// GetWinPointsTop is the fourth in ILeaderboards, so it is 500 + 3 = 503. The compiler copies
    /// constants into the code that uses them, so other assemblies must be rebuilt after a number
    /// changes.
    /// </summary>
    public static class ConflictsSchedule { public const int GetCurrentConflict = 100; }

    public static class Players { public const int Register = 200, GetPlayer = 201, GetTeamPlayersStat = 202, SetName = 203; }

    public static class DonationStage { public const int Donate = 300; }

    public static class Battle { public const int RegisterBattleResult = 400; }

    public static class Leaderboards
    {
        public const int GetDonationTopMyPosition = 500, GetDonationTop = 501, GetWinPointsTopMyPosition = 502, GetWinPointsTop = 503;
    }

    public static class ConflictResults { public const int GetResult = 600; }

    /// <summary>
    /// The number 701 belongs to IPointOfInterest.DeployPointOfInterest, although the name here
    /// ends in Async.
    /// </summary>
    public static class PointsOfInterest { public const int GetTeamPointsOfInterest = 700, DeployPointOfInterestAsync = 701; }

    public static class Debug
    {
        /// <summary>
        /// The two StartConflict overloads share a name, so each needs its own number: 801 takes an
        /// id and 802 a whole prototype.
        /// </summary>
        public const int AddTime = 800, StartConflictById = 801, StartConflictByProto = 802, ListConflictPrototypes = 803;
    }
}
