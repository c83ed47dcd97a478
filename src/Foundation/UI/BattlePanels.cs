namespace Zeph.UI;

// A panel's class is the key by which a state names it; what it shows is built into its object.

/// <summary>The markers over what is seen in the world.</summary>
public sealed class MarkerPanel : UIPanel;

/// <summary>The countdown to the match.</summary>
public sealed class StartMatchUIPanel : UIPanel;

[NotBuilt] public sealed class AbilityPanel : UIPanel;
[NotBuilt] public sealed class AchievementPanel : UIPanel;
[NotBuilt] public sealed class AlertsPanel : UIPanel;
[NotBuilt] public sealed class BattleStatsPanel : UIPanel;
[NotBuilt] public sealed class ChatPanel : UIPanel;
[NotBuilt] public sealed class ControlGroupsPanel : UIPanel;
[NotBuilt] public sealed class CrosshairPanel : UIPanel;
[NotBuilt] public sealed class DeadUIPanel : UIPanel;
[NotBuilt] public sealed class GameDebugPanel : UIPanel;
[NotBuilt] public sealed class HealthbarPanel : UIPanel;
[NotBuilt] public sealed class HelicopterMovementPanel : UIPanel;
[NotBuilt] public sealed class HideButtonPanel : UIPanel;
[NotBuilt] public sealed class MainGamePanel : UIPanel;
[NotBuilt] public sealed class MatchEndUIPanel : UIPanel;
[NotBuilt] public sealed class ObserverUIPanel : UIPanel;
[NotBuilt] public sealed class PawnObserverGroupsPanel : UIPanel;
[NotBuilt] public sealed class RadarPanel : UIPanel;
[NotBuilt] public sealed class ShipMovementPanel : UIPanel;
[NotBuilt] public sealed class SpottedPanel : UIPanel;
[NotBuilt] public sealed class StatusEffectsPanel : UIPanel;
[NotBuilt] public sealed class SupportPanel : UIPanel;
[NotBuilt] public sealed class TextHintPanel : UIPanel;
[NotBuilt] public sealed class WeaponPanel : UIPanel;
