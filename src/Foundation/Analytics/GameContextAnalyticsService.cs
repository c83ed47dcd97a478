using Quill.Protocol;
using Zeph.Contexts;

namespace Zeph.Analytics;

/// <summary>Whether battle analytics events may be sent (not in game mode 100).</summary>
public sealed class GameContextAnalyticsService
{
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    public bool CanSendGameEvent => _GameStartParameters.GameModeIndex != GameMode.TestDriveMode;
}
