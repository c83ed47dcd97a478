namespace Zeph.Shell;

/// <summary>Nickname, level and profile button.</summary>
[NotBuilt]
public sealed class MenuPlayerInfoService;
