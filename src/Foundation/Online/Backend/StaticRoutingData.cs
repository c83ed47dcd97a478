using System.Text.Json.Serialization;

namespace Zeph.Online.Backend;

/// <summary>The routing server's data for this player's region.</summary>
public sealed class StaticRoutingData
{
    [JsonPropertyName("ip")] public string? IP { get; init; }

    /// <summary>The country code, in two letters.</summary>
    [JsonPropertyName("geo")] public string? Geo { get; init; }
    [JsonPropertyName("configuration-name")] public string? ConfigurationName { get; init; }

    /// <summary>The addresses of the content servers, the best first.</summary>
    [JsonPropertyName("servers")] public List<string> Servers { get; init; } = [];
}
