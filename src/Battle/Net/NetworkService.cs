namespace Zeph.Net;

/// <summary>Per-unit network view objects.</summary>
[NotBuilt]
public sealed class NetworkService;
