namespace Zeph.Audio;

/// <summary>Plays the sounds of a battle that have no place in the world.</summary>
public sealed class BattleAudioDirectorService : AudioDirectorService
{
    bool _IsZoomed;

    protected override void SubscribeOnSignals()
    {
        PlayOn<StartMatchSignal>(start => start.IsNow ? "start_battle" : "", single: false);
        PlayOn<UpdateTimerSignal>(_ => "timer_tick", single: false);
        PlayOn<LocalPlayerRocketLaunchSignal>(_ => "rocket_launch_heavy_2D", single: false);
        PlayOn<NewAchievementSignal>(_ => "GotAchievementTrack", single: true);
        PlayOn<ZoomChangedSignal>(signal => OfZoom(signal.ZoomEnabled), single: false);
    }

    /// <summary>The end of a match switches the zoom off even if it is not on.</summary>
    string OfZoom(bool enabled)
    {
        if (enabled == _IsZoomed)
            return "";
        _IsZoomed = enabled;
        return enabled ? "ZoomEnabledTrack" : "ZoomDisabledTrack";
    }
}
