namespace Zeph.FirstShip;

/// <summary>Ship cards of the choice.</summary>
[NotBuilt]
public sealed class SelectShipCardViewService;
