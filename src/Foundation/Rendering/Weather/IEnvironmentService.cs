namespace Zeph.Rendering.Weather;

/// <summary>Chooses the weather of the current scene.</summary>
[NotBuilt]
public interface IEnvironmentService;
