namespace Zeph.Hud;

/// <summary>Battle alerts.</summary>
[NotBuilt]
public sealed class AlertsService;
