namespace Zeph.Hangar;

/// <summary>Slot change screen.</summary>
[NotBuilt]
public sealed class ChangeSlotMenuService;
