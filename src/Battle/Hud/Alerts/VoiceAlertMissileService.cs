using Quill.Signals;

namespace Zeph.Hud.Alerts;

/// <summary>Has the first missile of an attack announced; the next call waits until none is left.</summary>
public sealed class VoiceAlertMissileService : HudService
{
    [Dependency] readonly AlertsService _AlertsService = null!;

    bool _IsAlertPlayed;

    protected override void Update()
    {
        bool isThreatened = _AlertsService.GetAlertValue(Controlled, AlertsType.Missile) > 0
            || _AlertsService.GetAlertValue(Controlled, AlertsType.HeavyMissile) > 0;
        if (isThreatened && !_IsAlertPlayed)
            SignalBus.FireSignal(new DetectProjectileSignal(GameId: 0));
        _IsAlertPlayed = isThreatened;
    }
}
