using Zeph.Air;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Lifecycle;
using Zeph.Net;

namespace Zeph.Hud.Alerts;

/// <summary>Warns the player of missiles, of being seen, and of what happens to their ship while they control another unit.</summary>
public sealed class GameAlertsUIService : HudService
{
    const string SpottedVoice = "detect_ship_voice";

    [Dependency] readonly AlertsService _AlertsService = null!;
    [Dependency] readonly AlertsPanelSettings _Panel = null!;
    [Dependency] readonly SpottedWidget _Spotted = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly VoiceSoundService _VoiceSoundService = null!;

    Entity _MainPawn;

    protected override void OnLoad() => Listen<SpawnSignal>(OnSpawn);

    protected override void Update()
    {
        var unit = Controlled;
        _Panel.Missile.Refresh(_AlertsService.GetAlertValue(unit, AlertsType.Missile));

        // Only who steers can evade one. Troops go ashore by themselves, and then stay there.
        bool isSteered = !World.Has<LandingVehicleTag>(unit);
        _Panel.HeavyMissile.Refresh(isSteered ? _AlertsService.GetAlertValue(unit, AlertsType.HeavyMissile) : 0);
        _Panel.MainPawnDamage.Refresh(unit == _MainPawn ? 0 : CountDangers(_MainPawn));
        ShowLossOfShip(unit);

        bool isSpotted = World.TryGetBuffer<Detected>(unit, out var watchers) && watchers.Count > 0;
        if (isSpotted && _Spotted.View.Count == 0)
            _VoiceSoundService.AddVoiceToQueue(SpottedVoice);
        _Spotted.View.Refresh(isSpotted ? 1 : 0);
    }

    /// <summary>What is on its way counts as well as hits: nobody else defends the ship that the player has left.</summary>
    int CountDangers(Entity ship) =>
        _AlertsService.GetAlertValue(ship, AlertsType.Damage) + _AlertsService.GetAlertValue(ship, AlertsType.Missile)
        + _AlertsService.GetAlertValue(ship, AlertsType.HeavyMissile) + _AlertsService.GetAlertValue(ship, AlertsType.Torpedo);

    /// <summary>A player who is flying when their ship sinks keeps the aircraft, and would not notice.</summary>
    void ShowLossOfShip(Entity unit)
    {
        bool fightsOn = unit != _MainPawn && World.IsLiving(unit) && !_MainPawn.IsNull && !World.IsLiving(_MainPawn);
        _Panel.ShipLost.Show(fightsOn ? "Game/Observer/Sunk" : null);
    }

    void OnSpawn(SpawnSignal spawn)
    {
        if (_PlayerIdsService.IsLocal(spawn.ShortPlayerId) && World.Has<MainPawnTag>(spawn.Entity))
            _MainPawn = spawn.Entity;
    }
}
