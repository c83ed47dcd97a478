namespace Zeph.Match;

/// <summary>Resolves the match result.</summary>
[NotBuilt]
public sealed class MatchResultService;
