/*
 * Plays the matchmaker's part locally with a routine that seats the local player, then adds bots
 * on a schedule until the match is full. Each arrival updates PlayersInRoom and raises
 * MatchStatsUpdated, and the full match goes to the caller's callback. CancelSearch stops the
 * routine, after which no callback follows.
 */
using System.Collections;
using Quill.Matchmaking;
using Quill.Services;
using Quill.Toolbox;
using TamberLib.Remote.Matchmaking;
using Zeph.Contexts;
using Zeph.Net;

namespace Zeph.Matchmaking;

/// <summary>The matchmaker inside the game: the local player is the master, and bots take the other places one after another.</summary>
public sealed class OfflineMatchmakerService : IMatchmakerService, IUnloadableService
{
    [Dependency] readonly MatchmakerDataToolService _DataTool = null!;
    [Dependency] readonly MatchRules _MatchRules = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    Routine? _Search;

    public event Action<MatchingStatsImplementation>? MatchStatsUpdated;

    public bool Connected => true;
    public int PlayersInRoom { get; private set; } = 1;

    public void RequestMatchmaking(string userId, string nickname, Action<MatchmakerResponse> callback, Action<KickReason> failCallback)
    {
        if (_DataTool.GenerateRequest(userId, nickname) is not { } request)
        {
            failCallback(KickReason.Unknown);
            return;
        }

        // Must precede the search, which hands this request to the match as its first player.
        request.MatchmakerPlayerData.ExcludeLastMap();
        _Search = _VantorEventProvider.Start(Search(request, callback));
    }

    /// <summary>
    /// Nothing to report, since the other places belong to bots and nobody waits to be sent to the
    /// room.
    /// </summary>
    public void OnRoomCreated(bool success) { }

    public void CancelSearch() => _Search?.Stop();

    public void Unload() => CancelSearch();

    IEnumerator Search(MatchmakerRequestImplementation request, Action<MatchmakerResponse> found)
    {
        int places = request.TeamsCount * request.PlayersInTeam;
        var match = new MatchmakerMatchImplementation(places, request.TeamsCount);
        AddPlayer(match, request);
        // Due times add up from the start, so a late frame does not delay later bots. With 20
        // seconds and 10 places, a bot is due every 2 seconds; the ninth fills the match at 18.
        // After a 5-second frame, the overdue bots join together without another wait.
        double due = Clock.Current.RealTime;
        for (int bot = 0; !match.IsFull; bot++)
        {
            // Timed by the clock and not by waits: each wait would take at least one frame, however slow frames are.
            due += request.AllowImmediateSearch ? 0 : _MatchRules.OfflineSearchSeconds / places;
            while (Clock.Current.RealTime < due)
                yield return Wait.NextFrame;
            AddPlayer(match, GenerateBotRequest(bot));
        }
        // Cleared before the callback, so that a CancelSearch called from it or later does not
        // stop the routine that is delivering the match.
        _Search = null;
        found(new MatchmakerResponse(match, IsMaster: true, match.Id.ToString()));
    }

    void AddPlayer(MatchmakerMatchImplementation match, MatchmakerRequestImplementation request)
    {
        match.FillTeam(request);
        // Updated before the event, so handlers that read the property see the same count as the
        // stats.
        PlayersInRoom = match.Stats.PlayersInRoom;
        MatchStatsUpdated?.Invoke(match.Stats);
    }

    static MatchmakerRequestImplementation GenerateBotRequest(int botIndex)
    {
        // One value serves as both PlayerId and UserId, which gives each bot an identity of its
        // own in the player list built from the match.
        var id = SeededRandom.Shared.NextGuid();
        return new MatchmakerRequestImplementation
        {
            PlayerId = id,
            IsBot = true,
            MatchmakerPlayerData = new()
            {
                UserId = id.ToString(),
                Nickname = $"bot_{botIndex}",
                PreferredTeam = GameStartParameters.AnyTeam,
            },
        };
    }
}
