using Quill.Protocol;
using VantorDI;
using Zeph.Contexts;

namespace Zeph.Analytics;

/// <summary>Says whether this battle counts: a test drive does not.</summary>
public sealed class BattleAnalyticsService
{
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    public bool CanSendGameEvent => _GameStartParameters.GameModeIndex != GameMode.TestDriveMode;
}
