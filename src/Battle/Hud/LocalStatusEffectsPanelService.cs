namespace Zeph.Hud;

/// <summary>Status-effect panel.</summary>
[NotBuilt]
public sealed class LocalStatusEffectsPanelService;
