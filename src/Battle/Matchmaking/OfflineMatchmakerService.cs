using Quill.Matchmaking;

namespace Zeph.Matchmaking;

/// <summary>Makes up a match against bots.</summary>
[NotBuilt]
public sealed class OfflineMatchmakerService : IMatchmakerService;
