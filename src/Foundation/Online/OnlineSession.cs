using Quill.Net;

namespace Zeph.Online;

/// <summary>The servers that the player has chosen to join. Without any, the game opens no connection at all.</summary>
public sealed class OnlineSession(ServerAddress? server)
{
    public ServerAddress? Server => server;

    /// <summary>Where the profile is kept on this device. Each server's lies apart from the offline one and from the others.</summary>
    public string SaveFolder => server is null
        ? App.Current.Data.Path
        : Path.Combine(App.Current.Data.Path, "Servers", $"{Uri.EscapeDataString(server.Host)}-{server.WebPort}");

    /// <summary>Given by the backend, it shows the other servers who this player is. A secret: never to be logged.</summary>
    public string Ticket { get; set; } = "";
}
