namespace Quill.Net;

/// <summary>Where the host of rooms is, or that the room runs in this process.</summary>
public sealed class PhotonConnectionSettings
{
    public const string LocalHost = "127.0.0.1";

    public string ServerAddress { get; set; } = LocalHost;
    public int PhotonPort { get; set; } = new ServerAddress(LocalHost).RoomsPort;
    public bool ForceLocalHost { get; set; }
    public bool ForceOfflineMode { get; set; }

    /// <summary>The most pawns whose states share one datagram.</summary>
    public int ObjectsInOneUpdate { get; set; } = 10;
}
