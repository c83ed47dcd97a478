namespace Zeph.Net;

/// <summary>Shows a window while the connection is being restored.</summary>
[NotBuilt]
public sealed class ReconnectCallbacksService;
