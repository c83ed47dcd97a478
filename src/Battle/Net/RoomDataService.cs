using Quill.Services;
using Quill.Signals;
using VantorDI;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Net;

/// <summary>Keeps the match on the device while a battle runs.</summary>
public sealed class RoomDataService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchInfo = null!;

    readonly KeptMatch _Kept = new();

    public void Load()
    {
        _SignalBus.Subscribe<SetRoomDataSignal>(room => SetRoomData(room.RoomName), this);
        _SignalBus.Subscribe<ClearRoomDataSignal>(_ => _Kept.Forget(), this);

        // Whoever came back to a battle that has paid would be paid again.
        _SignalBus.Subscribe<FinishBattleSignal>(_ => _Kept.Forget(), this);
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        _Kept.Forget();
    }

    void SetRoomData(string? roomName)
    {
        if (!string.IsNullOrEmpty(roomName))
            _Kept.Keep(roomName, _MatchInfo);
    }
}
