using Quill.Net;

namespace Zeph.Online;

/// <summary>The servers that the player has chosen to join. Without any, the game opens no connection at all.</summary>
public sealed class OnlineSession(ServerAddress? server)
{
    public ServerAddress? Server => server;

    /// <summary>Given by the backend at each login, it shows the other servers who this player is. A secret: never to be logged.</summary>
    public string Ticket { get; set; } = "";
}
