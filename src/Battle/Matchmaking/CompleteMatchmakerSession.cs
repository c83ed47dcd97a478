using Zeph.Hosting;

namespace Zeph.Matchmaking;

/// <summary>Tells the matchmaker that the room stands, and leaves it.</summary>
[NotBuilt]
public sealed class CompleteMatchmakerSession : NotBuiltTask;
