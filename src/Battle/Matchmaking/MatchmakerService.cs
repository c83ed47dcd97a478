/*
 * Bridges the network client's callbacks and the main thread: Load wires each client event to put
 * a closure into _Mail, and ReadMail runs those closures on the provider's update event.
 * RequestMatchmaking stores the caller's two callbacks in _Request. OnMatch or Fail takes that
 * pair and clears it, so a request gets at most one answer. A joiner drops the connection as soon
 * as its match arrives, while a host keeps it until OnRoomCreated has answered the promise.
 */
using System.Collections.Concurrent;
using Quill.Matchmaking;
using Quill.Online.Matchmaking;
using Quill.Services;
using Quill.Toolbox;
using TamberLib.Remote.Matchmaking;
using Zeph.Online;

namespace Zeph.Matchmaking;

/// <summary>Asks the matchmaker on the network. Messages from the connection's thread wait in a queue for the next frame.</summary>
public sealed class MatchmakerService : IMatchmakerService, ILoadableService, IUnloadableService
{
    [Dependency] readonly MatchmakerConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly MatchmakerDataToolService _DataTool = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly ConcurrentQueue<Action> _Mail = [];
    readonly MatchmakerClientProtocol _Client = new();
    JoinMatchPromise? _JoinMatchPromise;
    (Action<MatchmakerResponse> Found, Action<KickReason> Failed)? _Request;

    public event Action<MatchingStatsImplementation>? MatchStatsUpdated;

    public bool Connected => _Client.CanWrite;
    /// <summary>
    /// Starts at 1, for the local player alone, until the first stats arrive.
    /// </summary>
    public int PlayersInRoom { get; private set; } = 1;

    public void Load()
    {
        // The handlers are attached before Connect below, so no early event is missed.
        _Client.OnHostMatch += promise => _Mail.Enqueue(() => OnMatch(promise.Match, promise));
        _Client.OnJoinMatch += match => _Mail.Enqueue(() => OnMatch(match, promise: null));
        _Client.OnKicked += reason => _Mail.Enqueue(() => Fail(reason));
        _Client.OnMatchingInfo += stats => _Mail.Enqueue(() => OnMatchingInfo(stats));
        _VantorEventProvider.OnUpdate += ReadMail;
        _VantorEventProvider.OnAppQuit += CancelSearch;
        string host = _ConnectionSettings.ForceLocalHost ? MatchmakerConnectionSettings.LocalHost : _ConnectionSettings.MatchmakerAddress;
        _Client.Connect(host, _ConnectionSettings.MatchmakerPort);
    }

    public void Unload()
    {
        CancelSearch();
        _VantorEventProvider.OnUpdate -= ReadMail;
        _VantorEventProvider.OnAppQuit -= CancelSearch;
    }

    public void RequestMatchmaking(string userId, string nickname, Action<MatchmakerResponse> callback, Action<KickReason> failCallback)
    {
        // Stored before anything can go wrong, because Fail reports only to a stored request. Both
        // failures below call failCallback before this method returns.
        _Request = (callback, failCallback);
        if (_DataTool.GenerateRequest(userId, nickname) is not { } request)
            Fail(KickReason.Unknown);
        else if (!_Client.Register(request, _Session.Ticket))
        {
            Log.Warning($"client not exists or can't write {_Client.CanWrite}");
            Fail(KickReason.Disconnect);
        }
    }

    public void OnRoomCreated(bool success)
    {
        // Answered before CancelSearch disposes the client. The promise is null for a joiner.
        _JoinMatchPromise?.TryAnswer(success);
        CancelSearch();
    }

    public void CancelSearch()
    {
        // With no request stored, a match or kick still waiting in the mail is ignored, and
        // neither callback is called after a cancel.
        _Request = null;
        _Client.Dispose();
    }

    void ReadMail()
    {
        while (_Mail.TryDequeue(out var letter))
            letter();
    }

    void OnMatchingInfo(MatchingStatsImplementation stats)
    {
        PlayersInRoom = stats.PlayersInRoom;
        Log.Info($"Players in match: {stats.PlayersInRoom} map: {stats.Map}");
        MatchStatsUpdated?.Invoke(stats);
    }

    /// <param name="promise">Null for a client that only joins, and so has no more to do with the matchmaker.</param>
    void OnMatch(MatchmakerMatchImplementation match, JoinMatchPromise? promise)
    {
        if (_Request is not { } request)
            return;
        // Cleared before the callback runs, so that a new request made from inside it is not wiped
        // out.
        _Request = null;
        _JoinMatchPromise = promise;
        bool isMaster = promise is not null;
        Log.Info($"{(isMaster ? "Host" : "Join")} match {match.Id} request, mode {match.Master?.GameModeIndex}");
        if (!isMaster)
            CancelSearch();
        request.Found(new MatchmakerResponse(match, isMaster, match.Id.ToString()));
    }

    void Fail(KickReason reason)
    {
        if (_Request is not { } request)
            return;
        _Request = null;
        Log.Info($"Kicked. Reason: {reason}");
        request.Failed(reason);
    }
}
