namespace Zeph.Events.Roulettes;

/// <summary>Roulette screen.</summary>
[NotBuilt]
public sealed class MenuDropRouletteService;
