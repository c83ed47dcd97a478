namespace Zeph.Net;

/// <summary>Announces entering and leaving the room.</summary>
[NotBuilt]
public sealed class RoomLifeCycleService;
