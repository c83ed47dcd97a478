using Zeph.Hosting;

namespace Zeph.Matchmaking;

/// <summary>Makes up the match of a test drive.</summary>
[NotBuilt]
public sealed class CreateTestDriverMatchmakerDataTask : NotBuiltTask;
