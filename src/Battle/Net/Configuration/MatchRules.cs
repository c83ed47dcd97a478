namespace Zeph.Net;

/// <summary>The times of a match.</summary>
[ContentKind]
public sealed class MatchRules : DataAsset
{
    /// <summary>How long the matchmaker inside the game takes to fill the places.</summary>
    public required float OfflineSearchSeconds { get; init; }

    /// <summary>How long the room waits for all players to load.</summary>
    public required int LoadingTimeoutMs { get; init; }

    /// <summary>The countdown.</summary>
    public required int StartMatchTimeoutMs { get; init; }

    /// <summary>Seconds after which the match is a draw.</summary>
    public required float GameTime { get; init; }
}
