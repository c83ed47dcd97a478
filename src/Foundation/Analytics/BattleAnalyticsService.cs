namespace Zeph.Analytics;

/// <summary>Says whether this battle counts: a test drive does not.</summary>
public sealed class BattleAnalyticsService
{
    [Dependency] readonly GameContextAnalyticsService _GameContextAnalyticsService = null!;

    public bool CanSendGameEvent => _GameContextAnalyticsService.CanSendGameEvent;

    /// <summary>True if the player returns to a battle whose start was already counted.</summary>
    public bool IsStartCounted { get; set; }
}
