using System.Text.Json;
using System.Text.Json.Nodes;

namespace TamberLib.Online.Backend;

/// <summary>The addresses of the services around the backend.</summary>
[ContentKind]
public sealed class Config : DataAsset
{
    /// <summary>The hosts of battle rooms, whose response times are measured.</summary>
    public List<PhotonServerDescription> PhotonServers = [new("EU", "localhost", 5055), new("US", "localhost", 5055)];

    /// <summary>The page with the version that a server requires; empty if there is no such page.</summary>
    public string DownloadPage = "";

    public bool LogServerEnabled;
    public string LogServer = "";

    /// <summary>Whether the errors in the game's own log are sent to the log server too.</summary>
    public bool LogCollectVantorErrors;

    // A configuration may name these; the game does not read them.
    public bool UseMatchmaker, LoadBundlesFromFileSystem, DontLoadAssetBundles, LoadBundlesFromStreamingAssets, FriendsServerEnabled;
    public string MatchmakerURL = "http://localhost:8500", FriendsServerUrl = "tcp://localhost:9001";
    public string PhotonServerVersion = "qv_1.10.107dev", PhotonPluginVersion = "v0.29.4";
    public string? AssetBundleUrl, EditorAssetBundleUrl, SupportEmail;

    public override void OnLoaded()
    {
        bool isPage = Uri.TryCreate(DownloadPage, UriKind.Absolute, out var page) && page.Scheme is "http" or "https";
        if (DownloadPage.Length > 0 && !isPage)
            throw new FormatException($"the downloadPage '{DownloadPage}' is not an address like https://example.org/zeph");
    }

    /// <summary>Overwrites the fields contained in the text. An unreadable text is logged and changes nothing.</summary>
    [UnusedByGame]
    public void MergeWith(string json)
    {
        try
        {
            var given = JsonSerializer.Deserialize<Config>(json, ContentJson.Options);
            var names = JsonSerializer.Deserialize<JsonObject>(json, ContentJson.Options) ?? [];
            foreach (var field in typeof(Config).GetFields().Where(field => names.ContainsKey(field.Name)))
                field.SetValue(this, field.GetValue(given));
        }
        catch (JsonException exception)
        {
            Log.Error($"Can't parse {AssetName} {exception.Message}");
        }
    }
}

public sealed record PhotonServerDescription(string Name, string Uri, int Port)
{
    public override string ToString() => Uri;
}
