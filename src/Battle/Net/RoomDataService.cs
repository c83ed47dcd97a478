namespace Zeph.Net;

/// <summary>Remembers the room for a return after a lost connection.</summary>
[NotBuilt]
public sealed class RoomDataService;
