using Zeph.Bundles;
using Zeph.Rendering.Weather;

namespace Zeph.Events.Holidays;

/// <summary>The port's weather: that of the running holiday, or else the usual one.</summary>
public sealed class MenuEnvironmentService : IEnvironmentService
{
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly EnvironmentConfig _EnvironmentConfig = null!;

    public EnvironmentSettingsData ChooseEnvironment(IReadOnlyList<EnvironmentSettingsData> whiteList) =>
        HolidayEventResources.Of(_HolidayEventService.CurrentEvent)?.Weather is { Length: > 0 } weather
            ? new EnvironmentSettingsData(weather)
            : _EnvironmentConfig.MenuEnvironment;
}
