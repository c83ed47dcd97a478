namespace Zeph.Hangar;

/// <summary>Main screen ship selection.</summary>
[NotBuilt]
public sealed class MainMenuService;
