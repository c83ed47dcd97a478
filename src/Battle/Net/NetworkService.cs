using Quill.Net;
using Quill.Services;
using Quill.Timing;
using Quill.Transport;
using VantorDI;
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

    [Dependency] readonly PhotonVantorClient _Client = null!;
    [Dependency] readonly PhotonConnectionSettings _PhotonConnectionSettings = null!;
    [Dependency] readonly SphereDistributionConfig _SphereDistributionConfig = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;

    readonly Dictionary<uint, NetworkView> _Views = [];
    readonly StateBatch _Batch = new();
    object? _Timer;

    /// <summary>Milliseconds that a packet takes between this client and the host.</summary>
    int OneWayMs => _Client.Ping / 2;

    public void Load()
    {
        _Client.OnStates += Receive;
        _Timer = _TimerProvider.CreateTimer(Send, SendEveryMs, dueTimeMs: 0);
    }

    public void Unload()
    {
        _Client.OnStates -= Receive;
        _TimerProvider.StopTimer(ref _Timer);
    }

    public ShipNetworkController GetShipNetwork(uint gameId) => Pawn<ShipNetworkController>(gameId);

    public SubmarineNetworkController GetSubmarineNetwork(uint gameId) => Pawn<SubmarineNetworkController>(gameId);

    public HelicopterNetworkController GetHelicopterNetwork(uint gameId) => Pawn<HelicopterNetworkController>(gameId);

    public AirplaneNetworkController GetAirplaneNetwork(uint gameId) => Pawn<AirplaneNetworkController>(gameId);

    public LandingVehicleNetworkController GetLandingVehicleNetwork(uint gameId) => Pawn<LandingVehicleNetworkController>(gameId);

    public WeaponNetworkController GetWeaponNetwork(uint weaponGameId, uint pawnGameId) =>
        _Views[pawnGameId].Socket(weaponGameId, () => new WeaponNetworkController(_SphereDistributionConfig));

    public HelicopterLandingLauncherNetworkController GetHelicopterLandingLauncherNetwork(uint launcherGameId, uint pawnGameId) =>
        _Views[pawnGameId].Socket(launcherGameId, () => new HelicopterLandingLauncherNetworkController());

    T Pawn<T>(uint gameId) where T : PawnNetworkController, new()
    {
        if (!_Views.TryGetValue(gameId, out var view))
            _Views[gameId] = view = new NetworkView(new T());
        return (T)view.Pawn;
    }

    void Send()
    {
        _Batch.Begin(OneWayMs);
        foreach (var (gameId, view) in _Views)
        {
            var news = view.TakeNews();
            if (news.IsEmpty || (_Batch.Count < _PhotonConnectionSettings.ObjectsInOneUpdate && _Batch.TryAdd(gameId, news)))
                continue;
            _Client.SendStates(_Batch);
            _Batch.Begin(OneWayMs);
            _Batch.TryAdd(gameId, news);
        }

        if (_Batch.Count > 0)
            _Client.SendStates(_Batch);
    }

    // The age is reckoned from the two round trips, because the clocks of two machines may be far apart.
    void Receive(byte[] body)
    {
        var states = new StateBatch.Reader(body);
        int timestamp = unchecked(Clock.Current.TickCount - states.AgeMs - OneWayMs);
        while (states.Next(out uint gameId, out var state))
            _Views.GetValueOrDefault(gameId)?.Receive(state, timestamp);
    }
}
