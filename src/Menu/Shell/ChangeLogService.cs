namespace Zeph.Shell;

/// <summary>Shows what has changed since the last version.</summary>
[NotBuilt]
public sealed class ChangeLogService;
