namespace Zeph.Online.Backend;

/// <summary>How the routing document is asked for.</summary>
public sealed class StaticRoutingSettings
{
    /// <summary>Below the address of the web server that the player has joined.</summary>
    public string RoutingServerURL { get; init; } = "routing";

    /// <summary>Likewise: the content server that is used without a document.</summary>
    public string DefaultServer { get; init; } = "content";

    /// <summary>In seconds.</summary>
    public float RoutingRequestTimout { get; init; } = 2;

    /// <summary>Further attempts after the first.</summary>
    public int RetryCount { get; init; } = 1;
}
