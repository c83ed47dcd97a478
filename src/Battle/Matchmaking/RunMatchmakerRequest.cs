using Zeph.Hosting;

namespace Zeph.Matchmaking;

/// <summary>Asks for a match and notes the answer.</summary>
[NotBuilt]
public sealed class RunMatchmakerRequest : NotBuiltTask
{
    public RunMatchmakerRequest(float seconds) { }
}
