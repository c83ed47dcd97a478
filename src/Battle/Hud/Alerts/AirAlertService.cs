using Zeph.Audio;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Physics;
using Zeph.Physics.Underwater;

namespace Zeph.Hud.Alerts;

/// <summary>
/// Warns the player before the air of their dived submarine runs out, and says why one without air doesn't dive; also while they command her
/// escort.
/// </summary>
public sealed class AirAlertService : HudService
{
    const string LowAirVoice = "low_air_voice";

    [Dependency] readonly AlertsPanelSettings _Panel = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly VoiceSoundService _VoiceSoundService = null!;

    protected override void Update()
    {
        var boat = World.MainPawnOf(_PlayerIdsService.LocalShortPlayerId);
        bool isLow = World.TryGet(boat, out OxygenData air) && air.CurrentOxygen <= air.OxygenMax * OxygenControlSystem.CriticalOxygenValue;
        bool mustSurface = isLow && World.Get<ShipDiveData>(boat).Dive;
        if (mustSurface && _Panel.LowAir.Count == 0)
            _VoiceSoundService.AddVoiceToQueue(LowAirVoice);
        _Panel.LowAir.Refresh(mustSurface ? 1 : 0);

        bool isOut = isLow && World.IsEnabled<LockDiveTag>(boat);
        _Panel.Air.Show(isOut ? "Game/Air/Out" : null);
    }
}
