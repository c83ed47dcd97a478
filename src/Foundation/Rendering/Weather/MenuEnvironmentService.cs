namespace Zeph.Rendering.Weather;

/// <summary>Chooses the menu scene's environment (a holiday event's when one runs).</summary>
[NotBuilt]
public sealed class MenuEnvironmentService : IEnvironmentService;
