using Quill.Net;
using Quill.Online.Matchmaking;
using Quill.Tasks;
using Zeph.Online;

namespace Zeph.Net;

/// <summary>When a player has joined servers, team battles are found and fought there.</summary>
public sealed class UseChosenBattleServersTask : AutoCompletedTask
{
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly PhotonConnectionSettings _Rooms = null!;
    [Dependency] readonly MatchmakerConnectionSettings _Matchmaker = null!;

    protected override void AutoCompletedRun()
    {
        if (_Session.Server is not { } server)
            return;
        _Rooms.ForceOfflineMode = false;
        _Rooms.ServerAddress = server.Host;
        _Rooms.PhotonPort = server.RoomsPort;
        _Matchmaker.ForceOfflineMode = false;
        _Matchmaker.MatchmakerAddress = server.Host;
        _Matchmaker.MatchmakerPort = server.MatchmakerPort;
    }
}
