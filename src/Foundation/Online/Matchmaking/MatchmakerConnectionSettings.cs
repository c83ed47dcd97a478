namespace Quill.Online.Matchmaking;

/// <summary>Where the matchmaker is, or that the one in this process is used.</summary>
[NotBuilt]
public sealed class MatchmakerConnectionSettings
{
    public bool ForceOfflineMode { get; set; }
}
