namespace Zeph.Hud;

/// <summary>Low-health vignette.</summary>
[NotBuilt]
public sealed class HealthVignetteService;
