namespace Quill.Net;

/// <summary>Where the room service is, or that the room runs in this process.</summary>
[NotBuilt]
public sealed class PhotonConnectionSettings
{
    public bool ForceOfflineMode { get; set; }
}
