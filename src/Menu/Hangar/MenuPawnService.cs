namespace Zeph.Hangar;

/// <summary>Pawn registry of the menu scene.</summary>
[NotBuilt]
public sealed class MenuPawnService;
