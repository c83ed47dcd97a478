namespace Zeph.Events.Holidays;

/// <summary>Holiday event panel.</summary>
[NotBuilt]
public sealed class MenuHolidayEventService;
