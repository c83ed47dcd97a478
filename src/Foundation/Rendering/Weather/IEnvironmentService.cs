namespace Zeph.Rendering.Weather;

/// <summary>Chooses the weather of the context's scene.</summary>
public interface IEnvironmentService
{
    /// <param name="whiteList">The weathers that the scene is made for.</param>
    EnvironmentSettingsData ChooseEnvironment(IReadOnlyList<EnvironmentSettingsData> whiteList);
}
