namespace Zeph.Hangar;

/// <summary>Owned-ship choice screen.</summary>
[NotBuilt]
public sealed class ChooseShipMenuService;
