namespace Zeph.Hud;

/// <summary>Alert views.</summary>
[NotBuilt]
public sealed class GameAlertsUIService;
