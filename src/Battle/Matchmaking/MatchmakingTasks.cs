/*
 * These tasks are the matchmaking steps in the start of a battle, and they share their result
 * through MatchmakerMatchInfo. In a normal search the connection is awaited, the request fills the
 * info, and the session is then closed. A rejoin fills the same info from the kept match without
 * asking a matchmaker. The two announcing tasks only turn known data into signals for the search
 * screen.
 */
using Quill.Hosting;
using Quill.Matchmaking;
using Quill.Protocol.Configs;
using Quill.Signals;
using Quill.Tasks;
using Quill.Toolbox;
using TamberLib.Remote.Matchmaking;
using Zeph.Analytics;
using Zeph.Contexts;
using Zeph.Online;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;

namespace Zeph.Matchmaking;

/// <summary>Waits until the matchmaker can be asked.</summary>
public sealed class WaitForMatchmakerConnection(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly IMatchmakerService _Matchmaker = null!;
    [Dependency] readonly GameContextAnalyticsService _GameContextAnalyticsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    Routine? _Waiting;

    /// <summary>
    /// Connected is polled rather than signalled. The offline matchmaker reports true from the
    /// start, so there the first check already succeeds.
    /// </summary>
    protected override void RunTimeoutTask() => _Waiting = _VantorEventProvider.WaitUntil(() => _Matchmaker.Connected, OnConnected);

    protected override void TaskFailedByTimeout()
    {
        // The wait is stopped so that a late connection cannot complete a task that has already
        // timed out.
        _Waiting?.Stop();
        _Matchmaker.CancelSearch();
    }

    void OnConnected()
    {
        if (_GameContextAnalyticsService.CanSendGameEvent)
            _SignalBus.FireSignal(new MatchMatchmakingServerConnected());
        OnComplete(this);
    }
}

/// <summary>Asks for a match and writes the answer into the <see cref="MatchmakerMatchInfo"/>.</summary>
public sealed class RunMatchmakerRequest(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly IMatchmakerService _Matchmaker = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly GameContextAnalyticsService _GameContextAnalyticsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    double _SearchStart;

    /// <summary>
    /// Whole seconds, rounded down: 12.9 seconds count as 12. It is meaningful only after
    /// RunTimeoutTask has set the start.
    /// </summary>
    int SearchSeconds => (int)(Clock.Current.RealTime - _SearchStart);

    /// <summary>
    /// The rank of the player's own ship, used only in reports, or 0 without one. It can differ
    /// from the rank in the request, which follows the lent ship when the start parameters name
    /// one.
    /// </summary>
    int ShipRank =>
        _ShipService.CurrentShipId is null ? 0 : (int)_RankService.GetRank(_ShipService.CurrentShipTemplateId, tryFromItem: true);

    protected override void RunTimeoutTask()
    {
        // The start time, the stats handler and the start report all come before the request,
        // because OnRefused can run before RequestMatchmaking returns, for example when there is
        // no map to play on.
        _SearchStart = Clock.Current.RealTime;
        _Matchmaker.MatchStatsUpdated += stats => _SignalBus.FireSignal(new MatchSearchProgressSignal(stats.PlayersInRoom, stats.Map));
        Report(new MatchMatchmakingStartedSignal(_AccountInfoService.BattlesCount, ShipRank));
        _Matchmaker.RequestMatchmaking(_AccountInfoService.PlayerId, _AccountInfoService.Nickname, OnFound, OnRefused);
    }

    /// <summary>
    /// Cancelling also keeps a late answer from reaching OnFound or OnRefused after the timeout.
    /// </summary>
    protected override void TaskFailedByTimeout() => _Matchmaker.CancelSearch();

    void OnFound(MatchmakerResponse response)
    {
        var match = response.Match;
        _MatchmakerMatchInfo.RoomName = response.RoomName;
        _MatchmakerMatchInfo.LocalPlayerIsRoomCreator = response.IsMaster;
        // A match without a map is stored as an empty string, so later readers get no null.
        _MatchmakerMatchInfo.Map = match.MatchMap ?? "";
        App.Current.Preferences.SetString(MatchmakerDataToolService.LastMapKey, _MatchmakerMatchInfo.Map);
        _MatchmakerMatchInfo.TeamsCount = match.Teams.Count;
        _MatchmakerMatchInfo.Rank = match.MatchRank;
        _MatchmakerMatchInfo.MatchDifficulty = match.MatchDifficulty;
        _MatchmakerMatchInfo.AvailableEnvironment = [.. match.AvailableEnvironments];
        // Computed from this game's own content and not taken from the match, so Map and
        // AvailableEnvironment must be set before this line.
        _MatchmakerMatchInfo.MapHash = MatchmakerDataToolService.HashOf(
            _MatchmakerMatchInfo.Map, _MatchmakerMatchInfo.AvailableEnvironment);
        _MatchmakerMatchInfo.Version = MatchmakerDataToolService.Version;
        // CountBots reads Players and TeamsCount back from the info, so both must be filled before
        // it runs.
        _MatchmakerMatchInfo.Players = match.Party.ConvertAll(Describe);
        Log.Info($"match info updated, master {response.IsMaster} room name {response.RoomName}");

        var (enemyBots, allyBots) = CountBots();
        Report(new MatchMatchmakingCompleteSignal(_AccountInfoService.BattlesCount, ShipRank));
        Report(new AnalyticsMatchmakingSignal(MatchmakingResultType.Success, SearchSeconds, enemyBots, allyBots));
        OnComplete(this);
    }

    /// <summary>Only a match of two teams has one side of enemies.</summary>
    (int Enemies, int Allies) CountBots()
    {
        if (_MatchmakerMatchInfo.TeamsCount != 2)
            return (0, 0);

        // Falls back to team 0 if the local player is not in the list. For example, a player in
        // team 1 with nine bots, four of them in team 1, gives 4 allies and 9 - 4 = 5 enemies.
        byte ownTeam = _MatchmakerMatchInfo.Players.Find(player => player.Id == _AccountInfoService.PlayerId)?.Team ?? 0;
        var bots = _MatchmakerMatchInfo.Players.FindAll(player => player.IsBot);
        int allies = bots.Count(bot => bot.Team == ownTeam);
        return (bots.Count - allies, allies);
    }

    void OnRefused(KickReason reason)
    {
        Report(new AnalyticsMatchmakingSignal(MatchmakingResultType.Fail, SearchSeconds, enemyBotCount: 0, allyBotCount: 0));
        OnFailed(this, new MatchmakerException(reason));
    }

    /// <summary>
    /// Drops analytics signals while game events may not be sent. The search progress signal
    /// bypasses this check because the screen depends on it.
    /// </summary>
    void Report<T>(T signal)
    {
        if (_GameContextAnalyticsService.CanSendGameEvent)
            _SignalBus.FireSignal(signal);
    }

    /// <summary>
    /// Id is the account's UserId and not the request's PlayerId, which is a fresh random value for
    /// each request. CountBots finds the local player by comparing this Id with the account's.
    /// </summary>
    static MatchPlayerData Describe(MatchmakerRequestImplementation request) => new()
    {
        Id = request.MatchmakerPlayerData.UserId,
        Nickname = request.MatchmakerPlayerData.Nickname,
        Ships = request.MatchmakerPlayerData.Ships,
        IsBot = request.IsBot,
        Team = (byte)request.TeamId,
    };

    /// <summary>
    /// The flag handed to the base is true only for Unknown and Rebellion. Unknown is also the
    /// reason given when no request could be built.
    /// </summary>
    public sealed class MatchmakerException(KickReason reason)
        : NoBattleException($"The matchmaker has ended the search: {reason}.", reason is KickReason.Unknown or KickReason.Rebellion)
    {
        public KickReason KickReason => reason;
    }
}

/// <summary>Ends the session with the matchmaker. A master first reports that the room exists, so that the others are sent there.</summary>
public sealed class CompleteMatchmakerSession : AutoCompletedTask
{
    [Dependency] readonly IMatchmakerService _Matchmaker = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly GameContextAnalyticsService _GameContextAnalyticsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void AutoCompletedRun()
    {
        // The report must come before CancelSearch, which closes the network connection that the
        // waiting promise belongs to. For a network master the cancel below merely repeats what
        // OnRoomCreated has done.
        if (_MatchmakerMatchInfo.LocalPlayerIsRoomCreator)
            _Matchmaker.OnRoomCreated(success: true);
        _Matchmaker.CancelSearch();
        if (_GameContextAnalyticsService.CanSendGameEvent)
            _SignalBus.FireSignal(new MatchGameRoomConnected());
    }
}

/// <summary>Shows the last match on the search screen, which must not seem to look for players while the game connects to it.</summary>
public sealed class AnnounceLastMatchTask : AutoCompletedTask
{
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void AutoCompletedRun()
    {
        // Requires a kept match for the session's server; without one, the next line fails on
        // null.
        var match = new KeptMatch(_Session.Server).Match!;
        // The same signal as in a live search, so the screen shows the map and player count, and
        // the land of that map starts to be built early.
        _SignalBus.FireSignal(new MatchSearchProgressSignal(match.Players.Count, match.Map));
    }
}

/// <summary>Replaces the search when the player goes back into a battle that was cut off.</summary>
public sealed class ReJoinGameMatchmakerTask : AutoCompletedTask
{
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    protected override void AutoCompletedRun()
    {
        // Like the announcement, this needs a kept match to exist.
        var match = new KeptMatch(_Session.Server).Match!;
        _MatchmakerMatchInfo.RoomName = match.RoomName;
        _MatchmakerMatchInfo.Map = match.Map;
        _MatchmakerMatchInfo.Rank = match.Rank;
        _MatchmakerMatchInfo.MatchDifficulty = match.MatchDifficulty;
        _MatchmakerMatchInfo.AvailableEnvironment = match.AvailableEnvironment;
        // Hash and version are copied as they were when the match was kept, not computed anew from
        // the present content as OnFound does.
        _MatchmakerMatchInfo.MapHash = match.MapHash;
        _MatchmakerMatchInfo.Version = match.Version;
        _MatchmakerMatchInfo.Players = match.Players;
        _MatchmakerMatchInfo.TeamsCount = match.TeamsCount;

        // The others are on the match's map, whatever this start has asked for.
        _GameStartParameters.ForceScene = false;
    }
}

/// <summary>Tells the search screen who has been found, as soon as the battle's configuration is there.</summary>
public sealed class AnnounceRosterTask : AutoCompletedTask
{
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly ShipConfigs _ShipConfigs = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void AutoCompletedRun()
    {
        // Throws if the configuration does not contain the local player, so it must be filled
        // before this task runs.
        byte ownTeam = _PlayerConfigs.Players.First(IsLocal).Team;
        // Everyone outside the local player's team counts as an enemy, even with more than two
        // teams. A lookup yields an empty sequence for a missing key, so a battle without enemies
        // gives an empty list.
        var sides = _PlayerConfigs.Players.ToLookup(player => player.Team == ownTeam, Describe);
        _SignalBus.FireSignal(new MatchRosterSignal(_MatchmakerMatchInfo.Map, Allies: [.. sides[true]], Enemies: [.. sides[false]]));
    }

    bool IsLocal(BasePlayerInfo player) => player.Id == _AccountInfoService.PlayerId;

    /// <summary>
    /// Shows one ship per player: the first in the order of the ship configuration whose GameId the
    /// player holds. A player with none makes First throw.
    /// </summary>
    RosterEntry Describe(BasePlayerInfo player) =>
        new(player.Nickname, _ShipConfigs.Ships.First(ship => player.Ships.Contains(ship.GameId)).ShipItemId, IsLocal(player));
}
