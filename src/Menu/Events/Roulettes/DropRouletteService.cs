namespace Zeph.Events.Roulettes;

/// <summary>The roulettes and their season.</summary>
[NotBuilt]
public sealed class DropRouletteService;
