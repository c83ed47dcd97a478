namespace Zeph.Hangar;

/// <summary>Previous and next ship widget.</summary>
[NotBuilt]
public sealed class ChangeShipWidgetService;
