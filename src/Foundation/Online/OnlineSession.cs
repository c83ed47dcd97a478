using Quill.Net;

namespace Zeph.Online;

/// <summary>The servers that the player has chosen to join. Without them, the game opens no connections at all.</summary>
public sealed class OnlineSession(ServerAddress? server)
{
    public ServerAddress? Server => server;

    /// <summary>The folder for the profile on this device. Each server has its own, separate from the offline one.</summary>
    public string SaveFolder => server is null
        ? App.Current.Data.Path
        : Path.Combine(App.Current.Data.Path, "Servers", $"{Uri.EscapeDataString(server.Host)}-{server.WebPort}");

    /// <summary>Issued by the backend to prove the player's identity to the other servers. It is secret and must never be logged.</summary>
    public string Ticket { get; set; } = "";
}
