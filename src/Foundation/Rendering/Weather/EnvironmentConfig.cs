namespace Zeph.Rendering.Weather;

/// <summary>The weathers that a scene can have.</summary>
[NotBuilt, ContentKind]
public sealed class EnvironmentConfig : DataAsset;
