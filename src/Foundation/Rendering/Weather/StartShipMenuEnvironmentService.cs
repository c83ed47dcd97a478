/*
 * Answers every request with the one weather configured for the first ship, so the white list has
 * no influence.
 */
namespace Zeph.Rendering.Weather;

/// <summary>The fixed weather of the first-ship scene.</summary>
public sealed class StartShipMenuEnvironmentService : IEnvironmentService
{
    [Dependency] readonly EnvironmentConfig _EnvironmentConfig = null!;

    public EnvironmentSettingsData ChooseEnvironment(IReadOnlyList<EnvironmentSettingsData> whiteList) =>
        _EnvironmentConfig.StartShipEnvironment;
}
