namespace Quill.Devices;

/// <summary>Schedules messages that reach the player outside the game.</summary>
[NotBuilt]
public class PushNotificationService;
