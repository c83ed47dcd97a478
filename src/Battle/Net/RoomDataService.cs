using Quill.Net;
using Quill.Protocol;
using Quill.Services;
using Quill.Signals;
using TamberLib.State.Commands;
using Zeph.Contexts;
using Zeph.Online;
using Zeph.Online.Matchmaking;

namespace Zeph.Net;

/// <summary>
/// Keeps the match on the device until its battle has paid, is gone or has been given up. A player who gets out in any other way, or fails
/// to return, can try again. Lessons and test drives are not kept.
/// </summary>
public sealed class RoomDataService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly PhotonVantorClient? _PhotonVantorClient;
    [Dependency] readonly CommandProcessor? _CommandProcessor;

    /// <summary>Whether a player who closes the game now can come back to the battle.</summary>
    public bool CanReturn => Kept.RoomName is not null;

    KeptMatch Kept => field ??= new KeptMatch(_PhotonVantorClient is null ? null : _Session.Server);
    bool IsTeamBattle => _GameStartParameters.GameModeIndex == GameMode.TestGameMode;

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
        // A battle hosted by the game itself ends with the game.
        if (IsTeamBattle && _PhotonVantorClient is null)
            Kept.Forget();
    }

    /// <summary>
    /// A player who came back to a battle that is over or has paid would be paid again. But the match is kept until the reward is on the
    /// disk, since a power cut would take both.
    /// </summary>
    void ForgetPaid()
    {
        _CommandProcessor?.Flush();
        Kept.Forget();
    }

    void SetRoomData(string? roomName)
    {
        if (!string.IsNullOrEmpty(roomName))
            Kept.Keep(roomName, _MatchmakerMatchInfo);
    }
}
