namespace Zeph.Shell;

/// <summary>Header shown per UI state.</summary>
[NotBuilt]
public sealed class MenuDisplayHeaderService;
