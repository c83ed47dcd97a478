namespace Zeph.Hangar;

/// <summary>Ship manage screen.</summary>
[NotBuilt]
public sealed class ShipManageService;
