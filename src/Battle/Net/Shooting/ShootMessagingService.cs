namespace Zeph.Net.Shooting;

/// <summary>Sends shots to the room.</summary>
[NotBuilt]
public sealed class ShootMessagingService;
