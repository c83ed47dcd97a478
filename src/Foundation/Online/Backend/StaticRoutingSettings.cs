namespace Zeph.Online.Backend;

/// <summary>The settings for requesting the routing document.</summary>
public sealed class StaticRoutingSettings
{
    /// <summary>The path on the web server that the player has joined.</summary>
    public string RoutingServerURL { get; init; } = "routing";

    /// <summary>The path to the content on the same web server, used when no document names a content server.</summary>
    public string DefaultServer { get; init; } = "content";

    /// <summary>In seconds.</summary>
    public float RoutingRequestTimout { get; init; } = 2;

    /// <summary>Attempts after the first one.</summary>
    public int RetryCount { get; init; } = 1;
}
