namespace Quill.Settings;

/// <summary>Chooses the first graphics level from what the device can do.</summary>
[NotBuilt]
public sealed class DefaultGraphicsLevelSelectorAndroid : IDefaultGraphicLevelSelector;
