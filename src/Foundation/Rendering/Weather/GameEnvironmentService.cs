namespace Zeph.Rendering.Weather;

/// <summary>Chooses the battle's environment settings.</summary>
[NotBuilt]
public sealed class GameEnvironmentService : IEnvironmentService;
