namespace Zeph.FirstShip;

/// <summary>The candidate list panel.</summary>
[NotBuilt]
public sealed class StartShipsListPanelService;
