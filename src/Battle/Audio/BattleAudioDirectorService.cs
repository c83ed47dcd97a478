using Vantor.Sound;
using Zeph.Signals;

namespace Zeph.Audio;

/// <summary>Plays the sounds of a battle that have no place in the world.</summary>
public sealed class BattleAudioDirectorService : AudioDirectorService
{
    /// <summary>Achievements that follow each other within so many seconds ring once, or they would cut each other off.</summary>
    const float ChimeSeconds = 0.6f;

    PlayingSound? _Chime;
    bool _IsZoomed;

    protected override void SubscribeOnSignals()
    {
        Play<StartMatchSignal>(start => start.IsNow ? "start_battle" : "", single: false);
        Play<UpdateTimerSignal>(_ => "timer_tick", single: false);
        Play<LocalPlayerRocketLaunchSignal>(_ => "rocket_launch_heavy_2D", single: false);
        Listen<NewAchievementSignal>(_ => Ring());
        Play<ZoomChangedSignal>(signal => OfZoom(signal.ZoomEnabled), single: false);
    }

    void Ring()
    {
        if (_Chime is not { IsPlaying: true, Seconds: < ChimeSeconds })
            _Chime = AudioService.PlaySound2D("GotAchievementTrack", forceSingle: true);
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
