using System.Text.Json.Serialization;

namespace Zeph.Online.Backend;

/// <summary>What the routing server has said of this player's place.</summary>
public sealed class StaticRoutingData
{
    [JsonPropertyName("ip")] public string? IP { get; init; }

    /// <summary>The two letters of the country.</summary>
    [JsonPropertyName("geo")] public string? Geo { get; init; }
    [JsonPropertyName("configuration-name")] public string? ConfigurationName { get; init; }

    /// <summary>The addresses of the content servers, the best first.</summary>
    [JsonPropertyName("servers")] public List<string> Servers { get; init; } = [];
}
