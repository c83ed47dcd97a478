namespace Zeph.Settings;

/// <summary>The player's settings.</summary>
[NotBuilt]
public sealed class SettingsServiceExample;
