/*
 * Copies the joined server's host and ports into the room and matchmaker connection settings, so
 * it has to run before anything connects by them.
 */
using Quill.Net;
using Quill.Online.Matchmaking;
using Quill.Tasks;
using Zeph.Online;

namespace Zeph.Net;

/// <summary>When a player has joined servers, team battles are found and fought there.</summary>
public sealed class UseChosenBattleServersTask : AutoCompletedTask
{
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly PhotonConnectionSettings _PhotonConnectionSettings = null!;
    [Dependency] readonly MatchmakerConnectionSettings _MatchmakerConnectionSettings = null!;

    protected override void AutoCompletedRun()
    {
        // Without a joined server both settings keep the values they had, including their offline
        // modes.
        if (_Session.Server is not { } server)
            return;
        _PhotonConnectionSettings.ForceOfflineMode = false;
        _PhotonConnectionSettings.ServerAddress = server.Host;
        _PhotonConnectionSettings.PhotonPort = server.RoomsPort;
        // The matchmaker shares the rooms' host and differs only by port, so both settings must
        // change together.
        _MatchmakerConnectionSettings.ForceOfflineMode = false;
        _MatchmakerConnectionSettings.MatchmakerAddress = server.Host;
        _MatchmakerConnectionSettings.MatchmakerPort = server.MatchmakerPort;
    }
}
