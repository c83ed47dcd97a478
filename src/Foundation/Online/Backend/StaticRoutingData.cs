namespace Zeph.Online.Backend;

/// <summary>What the routing server has said of this player's place. A game without one has none in its container.</summary>
public sealed class StaticRoutingData
{
    /// <summary>The two letters of the country.</summary>
    public string Geo { get; init; } = "";
}
