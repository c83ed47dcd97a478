namespace Zeph.Shell;

/// <summary>Holds windows back until the menu has loaded.</summary>
[NotBuilt]
public sealed class ZephWindowGatesService;
