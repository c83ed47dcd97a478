using Quill.Protocol;
using VantorDI;
using Zeph.Contexts;

namespace Zeph.Analytics;

/// <summary>Says whether this battle counts: a test drive does not.</summary>
public sealed class BattleAnalyticsService
{
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    public bool CanSendGameEvent => _GameStartParameters.GameModeIndex != GameMode.TestDriveMode;

    /// <summary>The player comes back to a battle that they have seen running, whose start was counted then.</summary>
    public bool IsStartCounted { get; set; }
}
