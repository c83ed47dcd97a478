using Quill.Net;
using Quill.Services;
using Quill.Signals;
using TamberLib.Commands;
using VantorDI;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Net;

/// <summary>Keeps the match on the device while a battle runs on a server. A room inside the game ends with it: nobody can go back.</summary>
public sealed class RoomDataService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchInfo = null!;
    [Dependency] readonly PhotonVantorClient? _Server;
    [Dependency] readonly CommandProcessor? _CommandProcessor;

    readonly KeptMatch _Kept = new();

    public void Load()
    {
        if (_Server is null)
            return;
        _SignalBus.Subscribe<SetRoomDataSignal>(room => SetRoomData(room.RoomName), this);
        _SignalBus.Subscribe<ClearRoomDataSignal>(_ => _Kept.Forget(), this);
        _SignalBus.Subscribe<FinishBattleSignal>(_ => ForgetPaid(), this);
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        if (_Server is not null)
            _Kept.Forget();
    }

    /// <summary>
    /// Whoever came back to a battle that has paid would be paid again. But the way back stays until the reward is on the disk, since a
    /// power cut would take both.
    /// </summary>
    void ForgetPaid()
    {
        _CommandProcessor?.Flush();
        _Kept.Forget();
    }

    void SetRoomData(string? roomName)
    {
        if (!string.IsNullOrEmpty(roomName))
            _Kept.Keep(roomName, _MatchInfo);
    }
}
