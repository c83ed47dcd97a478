namespace Zeph.Events;

/// <summary>Roulette sounds.</summary>
[NotBuilt]
public sealed class RouletteSoundService;
