namespace Zeph.Events.Roulettes;

/// <summary>Roulette sounds.</summary>
[NotBuilt]
public sealed class RouletteSoundService;
