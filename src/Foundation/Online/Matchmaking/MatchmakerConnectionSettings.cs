namespace Quill.Online.Matchmaking;

/// <summary>The address of the matchmaker, or the setting to use the one in this process.</summary>
public sealed class MatchmakerConnectionSettings
{
    public const string LocalHost = "127.0.0.1";

    public string MatchmakerAddress { get; set; } = LocalHost;
    public int MatchmakerPort { get; set; } = 8500;
    public bool ForceLocalHost { get; set; }
    public bool ForceOfflineMode { get; set; }
    public bool ForceImmediateSearch { get; set; }
    public bool ForceBotOnly { get; set; }
}
