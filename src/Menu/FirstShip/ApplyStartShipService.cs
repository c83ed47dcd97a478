namespace Zeph.FirstShip;

/// <summary>Applies the chosen ship and camouflage, free or bought.</summary>
[NotBuilt]
public sealed class ApplyStartShipService;
