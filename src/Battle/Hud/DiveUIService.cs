namespace Zeph.Hud;

/// <summary>Dive button.</summary>
[NotBuilt]
public sealed class DiveUIService;
