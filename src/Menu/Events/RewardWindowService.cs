namespace Zeph.Events;

/// <summary>Shows what the player has received.</summary>
[NotBuilt]
public sealed class RewardWindowService;
