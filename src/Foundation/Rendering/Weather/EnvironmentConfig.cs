namespace Zeph.Rendering.Weather;

/// <summary>The weathers of the scenes that have only one.</summary>
[ContentKind]
public sealed class EnvironmentConfig : DataAsset
{
    public required EnvironmentSettingsData FirstBattleEnvironment { get; init; }

    /// <summary>The port's on ordinary days.</summary>
    public required EnvironmentSettingsData MenuEnvironment { get; init; }
    public required EnvironmentSettingsData StartShipEnvironment { get; init; }
}
