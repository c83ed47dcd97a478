namespace Zeph.Rendering.Weather;

/// <summary>The fixed weather of the first-ship scene.</summary>
[NotBuilt]
public sealed class StartShipMenuEnvironmentService : IEnvironmentService;
