namespace Zeph.Shell;

/// <summary>Settings panel.</summary>
[NotBuilt]
public sealed class SettingsPanelService;
