using Zeph.Signals;

namespace Zeph.Audio;

/// <summary>The sounds of a battle that come from no place in it.</summary>
public sealed class BattleAudioDirectorService : AudioDirectorService
{
    protected override void SubscribeOnSignals()
    {
        Play<StartMatchSignal>(_ => "start_battle", single: false);
        Play<UpdateTimerSignal>(_ => "timer_tick", single: false);
        Play<LocalPlayerRocketLaunchSignal>(_ => "rocket_launch_heavy_2D", single: false);
        Play<NewAchievementSignal>(_ => "GotAchievementTrack", single: false);
        Play<ZoomChangedSignal>(signal => signal.ZoomEnabled ? "ZoomEnabledTrack" : "ZoomDisabledTrack", single: false);
    }
}
