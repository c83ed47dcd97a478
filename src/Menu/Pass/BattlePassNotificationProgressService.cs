namespace Zeph.Pass;

/// <summary>Remembers which progress has been announced.</summary>
[NotBuilt]
public sealed class BattlePassNotificationProgressService;
