namespace Zeph.Events;

/// <summary>Remembers the running event for the next start.</summary>
[NotBuilt]
public sealed class HolidayEventResourcesService;
