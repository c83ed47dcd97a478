using Quill.Extensions;

namespace Quill.Referee.Players;

/// <summary>The state of one participant's client, as far as the room knows.</summary>
public sealed class PlayerConnectionState
{
    public bool Joined { get; set; }
    public bool Connected { get; set; }
    public bool Loaded { get; set; }
    public int ActorNr { get; set; }
    public bool IsBot { get; init; }

    /// <summary>The tick count of the last sign of life; null while silence does not count as leaving.</summary>
    public int? LastTimeConnected { get; set; }
}

/// <summary>
/// Tracks which clients are connected, decides when loading is over, and treats a client that falls silent as having left.
/// </summary>
public sealed class PlayersConnectionService : IService, IPlayersConnectionService, ISnapshotDataProvider<List<PlayerLoadingStatusSnapshot>>
{
    /// <summary>The longest silence, in milliseconds, that does not count as leaving.</summary>
    public const int TTL = 5000;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly LoadingConfig _LoadingConfig = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly SynchronizationConfig _SynchronizationConfig = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    readonly Dictionary<string, PlayerConnectionState> _PlayerConnectionStates = [];

    /// <summary>Runs until loading is over.</summary>
    object? _LoadTimeoutChecker;

    /// <summary>A player joined who had not left. Passes the actor number.</summary>
    public event Action<int>? OnPlayerReconnected;

    /// <summary>Loading is over. After a time-out, passes the players who did not finish.</summary>
    public event Action<List<string>?>? OnPlayersLoadingEnd;

    public List<string> ConnectedPlayersIds => [.. _PlayerConnectionStates.Where(entry => Listens(entry.Value)).Select(entry => entry.Key)];

    /// <summary>Filled by a plain loop, because this is read for every shot and every hit.</summary>
    public List<int> ConnectedPlayersActorNrs
    {
        get
        {
            var actors = new List<int>(_PlayerConnectionStates.Count);
            foreach (var state in _PlayerConnectionStates.Values)
            {
                if (Listens(state))
                    actors.Add(state.ActorNr);
            }

            return actors;
        }
    }

    public List<PlayerLoadingStatusSnapshot> SnapshotData =>
    [
        .. _PlayerConnectionStates.Select(entry => new PlayerLoadingStatusSnapshot
        {
            Id = entry.Key,
            ShortPlayerId = _PlayerIdsService.GetShortPlayerId(entry.Key),
            Loaded = entry.Value.Loaded,
        }),
    ];

    public void Initialize()
    {
        foreach (var player in _PlayerConfigs.Players)
            _PlayerConnectionStates.Add(player.Id, new PlayerConnectionState { IsBot = player.IsBot });

        _SignalBus.Subscribe<PlayerJoinedSignal>(OnPlayerJoined, this);
        _SignalBus.Subscribe<PlayerLeftSignal>(OnPlayerLeft, this);
        _LoadTimeoutChecker = _TimerProvider.ScheduledAction(OnLoadTimeout, _LoadingConfig.LoadingTimeoutMs);
        _TimerProvider.CreateTimer(OnTTLCheck, _SynchronizationConfig.SyncRateMs, _SynchronizationConfig.SyncRateMs);
    }

    public PlayerConnectionState GetPlayerConnectionState(string playerId) => _PlayerConnectionStates[playerId];

    public int PlayerActorNr(string playerId) => _PlayerConnectionStates[playerId].ActorNr;

    public string PlayerId(int actorNr) => _PlayerConnectionStates.First(entry => entry.Value.ActorNr == actorNr).Key;

    public void PlayerLoaded(string playerId)
    {
        if (!_PlayerConnectionStates.TryGetValue(playerId, out var state))
            return;

        // If the player dropped out while loading, another client has been running their ship since.
        bool takesOver = !state.Loaded;
        state.Loaded = true;
        OnSignOfLife(playerId, takesOver);
        if (_LoadTimeoutChecker is not null && _PlayerConnectionStates.Values.All(other => other.Loaded || other.IsBot))
            EndLoading(missing: null);
    }

    /// <summary>For a player whose game was restarted: it is sent nothing until it has loaded the battle.</summary>
    public void Reset(string playerId)
    {
        var state = _PlayerConnectionStates[playerId];
        state.Loaded = false;
        state.LastTimeConnected = null;
    }

    /// <summary>Handles a heartbeat.</summary>
    public void SetUpdateConnectedState(byte shortPlayerId) => OnSignOfLife(_PlayerIdsService.GetPlayerId(shortPlayerId));

    static bool Listens(PlayerConnectionState state) => state is { Connected: true, Loaded: true };

    void OnPlayerJoined(PlayerJoinedSignal signal)
    {
        var state = _PlayerConnectionStates[signal.UserId];
        state.Connected = true;
        if (state.Joined)
        {
            OnPlayerReconnected?.Invoke(signal.ActorNr);
        }
        else
        {
            state.Joined = true;
            state.ActorNr = signal.ActorNr;
        }

        // Otherwise the silence before this could still be taken for leaving.
        if (state.LastTimeConnected is not null)
            state.LastTimeConnected = Clock.Current.TickCount;

        _SignalBus.FireSignal(new ConnectPlayerSignal(signal.UserId));
        _SignalBus.FireSignal(new AllPlayersConnectedSignal());
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    void OnPlayerLeft(PlayerLeftSignal signal)
    {
        var state = _PlayerConnectionStates[signal.UserId];
        state.Joined = state.Connected = false;
    }

    /// <param name="takesOver">Whether a bot may have played for the player until now.</param>
    void OnSignOfLife(string playerId, bool takesOver = false)
    {
        var state = _PlayerConnectionStates[playerId];
        takesOver |= !state.Connected;
        state.Joined = state.Connected = true;
        state.LastTimeConnected = Clock.Current.TickCount;
        if (!takesOver)
            return;
        _SignalBus.FireSignal(new PlayerRevivedSignal(playerId));
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    /// <summary>A missing player is treated as having left, so that a bot commands their ship until they arrive.</summary>
    void OnLoadTimeout()
    {
        var missing = _PlayerConnectionStates
            .Where(entry => entry.Value is not ({ IsBot: true } or { Joined: true, Loaded: true }))
            .ToList();
        foreach (var (playerId, state) in missing)
            _SignalBus.FireSignal(new PlayerLeftSignal(playerId, state.ActorNr));
        EndLoading(missing.ConvertAll(entry => entry.Key));
    }

    void EndLoading(List<string>? missing)
    {
        _TimerProvider.StopTimer(ref _LoadTimeoutChecker);
        OnPlayersLoadingEnd?.Invoke(missing);
        _SignalBus.FireSignal(new AllPlayersLoadingEndSignal());
    }

    void OnTTLCheck()
    {
        int now = Clock.Current.TickCount;
        foreach (var (playerId, state) in _PlayerConnectionStates)
        {
            if (state.LastTimeConnected is not { } last || last.TimeStampsDelta(now) <= TTL)
                continue;

            state.LastTimeConnected = null;
            _SignalBus.FireSignal(new PlayerLeftSignal(playerId, state.ActorNr));
        }
    }
}
