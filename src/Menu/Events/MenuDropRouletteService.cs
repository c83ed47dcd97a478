namespace Zeph.Events;

/// <summary>Roulette screen.</summary>
[NotBuilt]
public sealed class MenuDropRouletteService;
