namespace Zeph.Events;

/// <summary>Holiday event panel.</summary>
[NotBuilt]
public sealed class MenuHolidayEventService;
