using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Starts connecting to the game server.</summary>
[NotBuilt]
public sealed class ConnectToGameServer : NotBuiltTask
{
    public ConnectToGameServer(bool joinLobby) { }
}
