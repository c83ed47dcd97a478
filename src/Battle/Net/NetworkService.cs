namespace Zeph.Net;

/// <summary>Per-unit network view objects.</summary>
[NotBuilt]
public sealed class NetworkService
{
    /// <summary>Makes this client the sender of a player's movement. In a room inside the game nobody listens.</summary>
    public void SetLocalControl(byte shortPlayerId) { }
}
