using Zeph.UI;

namespace Zeph.Hud;

/// <summary>The player commands a ship or an escort.</summary>
public sealed class ShipUIState() : UIState(
    typeof(MainGamePanel), typeof(MarkerPanel), typeof(ShipMovementPanel), typeof(RadarPanel), typeof(BattleStatsPanel),
    typeof(WeaponPanel), typeof(AchievementPanel), typeof(AlertsPanel), typeof(AbilityPanel), typeof(StatusEffectsPanel),
    typeof(CrosshairPanel), typeof(HealthbarPanel), typeof(SupportPanel), typeof(ControlGroupsPanel), typeof(SpottedPanel),
    typeof(HideButtonPanel));

/// <summary>The player flies a helicopter or an airplane.</summary>
public sealed class HelicopterUIState() : UIState(
    typeof(MainGamePanel), typeof(MarkerPanel), typeof(HelicopterMovementPanel), typeof(RadarPanel), typeof(HideButtonPanel),
    typeof(BattleStatsPanel), typeof(WeaponPanel), typeof(AchievementPanel), typeof(AlertsPanel), typeof(AbilityPanel),
    typeof(StatusEffectsPanel), typeof(CrosshairPanel), typeof(HealthbarPanel), typeof(SupportPanel), typeof(ControlGroupsPanel),
    typeof(SpottedPanel));

/// <summary>The player's helicopter flies to its landing point automatically.</summary>
public sealed class HelicopterLandingUIState() : UIState(
    typeof(MainGamePanel), typeof(MarkerPanel), typeof(RadarPanel), typeof(HideButtonPanel), typeof(BattleStatsPanel),
    typeof(WeaponPanel), typeof(AchievementPanel), typeof(AlertsPanel), typeof(AbilityPanel), typeof(StatusEffectsPanel),
    typeof(CrosshairPanel), typeof(HealthbarPanel), typeof(SupportPanel), typeof(ControlGroupsPanel), typeof(SpottedPanel));

/// <summary>The player commands a landing craft.</summary>
public sealed class LandingUIState() : UIState(
    typeof(MainGamePanel), typeof(MarkerPanel), typeof(RadarPanel), typeof(HideButtonPanel), typeof(BattleStatsPanel),
    typeof(WeaponPanel), typeof(AchievementPanel), typeof(AlertsPanel), typeof(AbilityPanel), typeof(StatusEffectsPanel),
    typeof(CrosshairPanel), typeof(HealthbarPanel), typeof(SupportPanel), typeof(ControlGroupsPanel), typeof(SpottedPanel));

/// <summary>The player flies a drone into its target.</summary>
public sealed class KamikazeUIState() : UIState(
    typeof(MainGamePanel), typeof(MarkerPanel), typeof(RadarPanel), typeof(HideButtonPanel), typeof(BattleStatsPanel),
    typeof(HealthbarPanel), typeof(SupportPanel), typeof(ControlGroupsPanel), typeof(SpottedPanel));

/// <summary>The player has no unit left.</summary>
public sealed class DeadUIState() : UIState(typeof(DeadUIPanel), typeof(MarkerPanel));

/// <summary>The player watches the others.</summary>
public sealed class ObserverUIState() : UIState(
    typeof(MainGamePanel), typeof(MarkerPanel), typeof(ObserverUIPanel), typeof(PawnObserverGroupsPanel), typeof(BattleStatsPanel));

/// <summary>The player watches with the interface hidden.</summary>
public sealed class ObserverHideUIState() : UIState(typeof(ObserverUIPanel));

/// <summary>The result of the match.</summary>
public sealed class MatchEndUIState() : UIState(typeof(MatchEndUIPanel));

/// <summary>The countdown to the match.</summary>
public sealed class StartMatchUIState() : UIState(typeof(StartMatchUIPanel), typeof(MainGamePanel));
