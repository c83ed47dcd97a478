using Quill.Protocol;
using Zeph.Contexts;

namespace Zeph.Analytics;

/// <summary>Whether events of this battle may be sent: not those of a test drive.</summary>
public sealed class GameContextAnalyticsService
{
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    public bool CanSendGameEvent => _GameStartParameters.GameModeIndex != GameMode.TestDriveMode;
}
