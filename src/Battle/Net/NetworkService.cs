using Quill.Net;
using Quill.Services;
using Quill.Signals;
using Quill.Timing;
using Quill.Transport;
using Zeph.Net.Movement;
using Zeph.Online.Rooms;

namespace Zeph.Net;

/// <summary>
/// Exchanges the movement of pawns with the other clients of a room on a server. A pawn is sent by whichever client runs it, so a bot that
/// changes hands needs nothing more than its tags changed.
/// </summary>
public sealed class NetworkService : IPawnNetwork, ILoadableService, IUnloadableService
{
    const int SendEveryMs = 200;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PhotonVantorClient _PhotonVantorClient = null!;
    [Dependency] readonly PhotonConnectionSettings _PhotonConnectionSettings = null!;
    [Dependency] readonly SphereDistributionConfig _SphereDistributionConfig = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;

    readonly Dictionary<uint, NetworkView> _Views = [];

    /// <summary>
    /// The last state of each pawn that is not in the world yet, so that a player who comes back finds their ship under way.
    /// </summary>
    readonly Dictionary<uint, byte[]> _Early = [];
    readonly StateBatch _Batch = new();
    object? _Timer;

    /// <summary>Milliseconds that a packet takes between this client and the host.</summary>
    int OneWayMs => _PhotonVantorClient.Ping / 2;

    static int FrameMs => (int)(1000 * Clock.Current.FrameDeltaTime);

    public void Load()
    {
        _PhotonVantorClient.OnStates += Receive;

        // An aircraft that flew while the battle loaded, and has landed since, would jump back there when it is launched again.
        _SignalBus.Subscribe<GameReadySignal>(_ => _Early.Clear(), this);
        _Timer = _TimerProvider.CreateTimer(Send, SendEveryMs, dueTimeMs: 0);
    }

    public void Unload()
    {
        _PhotonVantorClient.OnStates -= Receive;
        _TimerProvider.StopTimer(ref _Timer);
    }

    public ShipNetworkController GetShipNetwork(uint gameId) => GetOrAddPawn<ShipNetworkController>(gameId);

    public SubmarineNetworkController GetSubmarineNetwork(uint gameId) => GetOrAddPawn<SubmarineNetworkController>(gameId);

    public HelicopterNetworkController GetHelicopterNetwork(uint gameId) => GetOrAddPawn<HelicopterNetworkController>(gameId);

    public AirplaneNetworkController GetAirplaneNetwork(uint gameId) => GetOrAddPawn<AirplaneNetworkController>(gameId);

    public LandingVehicleNetworkController GetLandingVehicleNetwork(uint gameId) => GetOrAddPawn<LandingVehicleNetworkController>(gameId);

    public WeaponNetworkController GetWeaponNetwork(uint weaponGameId, uint pawnGameId) =>
        _Views[pawnGameId].GetOrAddSocket(weaponGameId, () => new WeaponNetworkController(_SphereDistributionConfig));

    public HelicopterLandingLauncherNetworkController GetHelicopterLandingLauncherNetwork(uint launcherGameId, uint pawnGameId) =>
        _Views[pawnGameId].GetOrAddSocket(launcherGameId, () => new HelicopterLandingLauncherNetworkController());

    T GetOrAddPawn<T>(uint gameId) where T : PawnNetworkController, new()
    {
        if (!_Views.TryGetValue(gameId, out var view))
        {
            view = new NetworkView(new T());
            _Views[gameId] = view;

            // However slowly the battle has loaded, the ship has not moved here meanwhile, so this state is never too old.
            if (_Early.Remove(gameId, out byte[]? state))
                view.Receive(state, Clock.Current.TickCount);
        }

        return (T)view.Pawn;
    }

    void Send()
    {
        // The pawns are still as the last frame left them; this frame has yet to move them.
        int ageMs = OneWayMs + FrameMs;
        _Batch.Begin(ageMs);
        foreach (var (gameId, view) in _Views)
        {
            var news = view.TakeNews();
            if (news.IsEmpty || (_Batch.Count < _PhotonConnectionSettings.ObjectsInOneUpdate && _Batch.TryAdd(gameId, news)))
                continue;
            _PhotonVantorClient.SendStates(_Batch);
            _Batch.Begin(ageMs);
            _Batch.TryAdd(gameId, news);
        }

        if (_Batch.Count > 0)
            _PhotonVantorClient.SendStates(_Batch);
    }

    /// <summary>
    /// The age of the states is calculated from the round trips of both clients, because the clocks of two machines may be far apart. The
    /// packet has arrived at some time since the last frame; if several have, only the last one counts.
    /// </summary>
    void Receive(byte[] body)
    {
        var states = new StateBatch.Reader(body);
        int waitedMs = Math.Min(FrameMs, SendEveryMs) / 2;
        int timestamp = unchecked(Clock.Current.TickCount - states.AgeMs - OneWayMs - waitedMs);
        while (states.Next(out uint gameId, out var state))
        {
            if (_Views.TryGetValue(gameId, out var view))
                view.Receive(state, timestamp);
            else
                _Early[gameId] = state.ToArray();
        }
    }
}
