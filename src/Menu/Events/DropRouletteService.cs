namespace Zeph.Events;

/// <summary>The roulettes and their season.</summary>
[NotBuilt]
public sealed class DropRouletteService;
