using Quill.Net;

namespace Zeph.Online;

/// <summary>The servers that the player has chosen to join. Without them, the game opens no connections at all.</summary>
public sealed class OnlineSession(ServerAddress? server)
{
    public ServerAddress? Server => server;

    /// <summary>The folder for the profile on this device. Each server has its own, separate from the offline one.</summary>
    public string SaveFolder => server is null
        ? App.Current.Data.Path
        : Path.Combine(ServersFolder, $"{Uri.EscapeDataString(server.Host)}-{server.WebPort}");

    /// <summary>The folders of all other addresses that the player has joined. This server may have had one of them before.</summary>
    public IEnumerable<string> OtherSaveFolders => Directory.EnumerateDirectories(ServersFolder).Where(folder => folder != SaveFolder);

    /// <summary>The folders of this server's earlier addresses, recognised by the profile of the player who has logged in.</summary>
    public List<string> EarlierSaveFolders { get; } = [];

    /// <summary>Issued by the backend to prove the player's identity to the other servers. It is secret and must never be logged.</summary>
    public string Ticket { get; set; } = "";

    /// <summary>Something that the player did on this device could not be added to the backend's profile.</summary>
    public bool IsProgressMissing { get; set; }

    static string ServersFolder => Path.Combine(App.Current.Data.Path, "Servers");
}
