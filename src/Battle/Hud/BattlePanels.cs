using Zeph.UI;

namespace Zeph.Hud;

// A panel's class is the key by which a state names it; what it shows is built into its object.

/// <summary>The markers over what is seen in the world.</summary>
public sealed class MarkerPanel : UIPanel;

/// <summary>The countdown to the match.</summary>
public sealed class StartMatchUIPanel : UIPanel;

/// <summary>The ability buttons.</summary>
public sealed class AbilityPanel : UIPanel;

/// <summary>The damage dealt and the achievements.</summary>
public sealed class AchievementPanel : UIPanel;

/// <summary>The warnings of missiles and hits.</summary>
public sealed class AlertsPanel : UIPanel;

/// <summary>Teams, clock and compass.</summary>
public sealed class BattleStatsPanel : UIPanel;

/// <summary>The player's ship and squadrons.</summary>
public sealed class ControlGroupsPanel : UIPanel;

/// <summary>The sight of the chosen weapon.</summary>
public sealed class CrosshairPanel : UIPanel;

/// <summary>The message that the ship is lost.</summary>
public sealed class DeadUIPanel : UIPanel;

/// <summary>The extras of the developers' overlay.</summary>
public sealed class GameDebugPanel : UIPanel;

/// <summary>The hulls of the player's units.</summary>
public sealed class HealthbarPanel : UIPanel;

/// <summary>The stick of an aircraft.</summary>
public sealed class HelicopterMovementPanel : UIPanel;

/// <summary>The button that hides the interface.</summary>
public sealed class HideButtonPanel : UIPanel;

/// <summary>The shades at the edges, behind all other panels.</summary>
public sealed class MainGamePanel : UIPanel;

/// <summary>The observer's list of allies.</summary>
public sealed class ObserverUIPanel : UIPanel;

/// <summary>The ship and squadrons of the watched ally.</summary>
public sealed class PawnObserverGroupsPanel : UIPanel;

/// <summary>The chart around the player.</summary>
public sealed class RadarPanel : UIPanel;

/// <summary>Telegraph, helm and rudder.</summary>
public sealed class ShipMovementPanel : UIPanel;

/// <summary>The warning of being seen.</summary>
public sealed class SpottedPanel : UIPanel;

/// <summary>Fires, leaks and marks.</summary>
public sealed class StatusEffectsPanel : UIPanel;

/// <summary>The menu's button.</summary>
public sealed class SupportPanel : UIPanel;

/// <summary>The weapons, the aiming tools and diving.</summary>
public sealed class WeaponPanel : UIPanel;

/// <summary>The result of the match.</summary>
public sealed class MatchEndUIPanel : UIPanel;
