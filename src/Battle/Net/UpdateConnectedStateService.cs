namespace Zeph.Net;

/// <summary>Sends the room a connected message every second.</summary>
[NotBuilt]
public sealed class UpdateConnectedStateService;
