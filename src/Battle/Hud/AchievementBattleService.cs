namespace Zeph.Hud;

/// <summary>In-battle achievements.</summary>
[NotBuilt]
public sealed class AchievementBattleService;
