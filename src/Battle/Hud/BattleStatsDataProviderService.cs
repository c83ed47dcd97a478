using Quill.Services;
using VantorDI;

namespace Zeph.Hud;

/// <summary>Feeds the panel of teams and time. So far it only sets the countdown going.</summary>
[NotBuilt]
public sealed class BattleStatsDataProviderService : ILoadableService
{
    [Dependency] readonly TimerStartMatch _TimerStartMatch = null!;

    public void Load() => _TimerStartMatch.Init();
}
