using Quill.Protocol;
using Zeph.Contexts;

namespace Zeph.Analytics;

/// <summary>Says whether this battle counts: a test drive does not.</summary>
public sealed class BattleAnalyticsService
{
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    public bool CanSendGameEvent => _GameStartParameters.GameModeIndex != GameMode.TestDriveMode;

    /// <summary>True if the player returns to a battle whose start was already counted.</summary>
    public bool IsStartCounted { get; set; }
}
