namespace Zeph.Hangar;

/// <summary>Squadron queries in the menu.</summary>
[NotBuilt]
public sealed class MenuSquadronInfoService;
