namespace Zeph.Pass;

/// <summary>The stages and challenges of the rookie path.</summary>
[NotBuilt]
public sealed class RookiePathService;
