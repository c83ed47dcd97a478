namespace Zeph.FirstShip;

/// <summary>Camera per UI state.</summary>
[NotBuilt]
public sealed class StartShipCameraService;
