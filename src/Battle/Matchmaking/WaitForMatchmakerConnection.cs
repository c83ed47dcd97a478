using Zeph.Hosting;

namespace Zeph.Matchmaking;

/// <summary>Waits for the connection to the matchmaker.</summary>
[NotBuilt]
public sealed class WaitForMatchmakerConnection : NotBuiltTask
{
    public WaitForMatchmakerConnection(float seconds) { }
}
