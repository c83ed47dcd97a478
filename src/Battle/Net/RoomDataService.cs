using Quill.Net;
using Quill.Protocol;
using Quill.Services;
using Quill.Signals;
using TamberLib.State.Commands;
using VantorDI;
using Zeph.Contexts;
using Zeph.Online;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Net;

/// <summary>
/// Keeps the match on the device until its battle has paid, is gone or has been given up. Whoever gets out in any other way, or fails to
/// return, can try again. A lesson or a test drive leaves nothing to speak of.
/// </summary>
public sealed class RoomDataService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchInfo = null!;
    [Dependency] readonly GameStartParameters _Parameters = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly PhotonVantorClient? _Server;
    [Dependency] readonly CommandProcessor? _CommandProcessor;

    KeptMatch Kept => field ??= new KeptMatch(_Server is null ? null : _Session.Server);
    bool IsTeamBattle => _Parameters.GameModeIndex == GameMode.TestGameMode;

    public void Load()
    {
        if (!IsTeamBattle)
            return;
        _SignalBus.Subscribe<SetRoomDataSignal>(room => SetRoomData(room.RoomName), this);
        _SignalBus.Subscribe<ClearRoomDataSignal>(_ => Kept.Forget(), this);
        _SignalBus.Subscribe<PlayerLeaveSignal>(_ => Kept.Forget(), this);
        _SignalBus.Subscribe<FinishBattleSignal>(_ => ForgetPaid(), this);
        _SignalBus.Subscribe<GameEndSignal>(_ => ForgetPaid(), this);
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);

        // A battle inside the game ends with it.
        if (IsTeamBattle && _Server is null)
            Kept.Forget();
    }

    /// <summary>
    /// Whoever came back to a battle that is over or has paid would be paid again. But the way back stays until the reward is on the disk,
    /// since a power cut would take both.
    /// </summary>
    void ForgetPaid()
    {
        _CommandProcessor?.Flush();
        Kept.Forget();
    }

    void SetRoomData(string? roomName)
    {
        if (!string.IsNullOrEmpty(roomName))
            Kept.Keep(roomName, _MatchInfo);
    }
}
