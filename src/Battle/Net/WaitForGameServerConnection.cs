using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Waits for the connection to the game server.</summary>
[NotBuilt]
public sealed class WaitForGameServerConnection : NotBuiltTask
{
    public WaitForGameServerConnection(float seconds, bool inLobby) { }
}
