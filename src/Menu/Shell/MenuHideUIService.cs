namespace Zeph.Shell;

/// <summary>Hides the battle interface in the menu.</summary>
[NotBuilt]
public sealed class MenuHideUIService;
