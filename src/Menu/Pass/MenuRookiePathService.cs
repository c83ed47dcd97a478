namespace Zeph.Pass;

/// <summary>Rookie path panel.</summary>
[NotBuilt]
public sealed class MenuRookiePathService;
