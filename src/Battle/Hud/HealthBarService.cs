namespace Zeph.Hud;

/// <summary>Health bars.</summary>
[NotBuilt]
public sealed class HealthBarService;
