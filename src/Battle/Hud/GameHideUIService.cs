namespace Zeph.Hud;

/// <summary>Hides the battle interface.</summary>
[NotBuilt]
public sealed class GameHideUIService;
