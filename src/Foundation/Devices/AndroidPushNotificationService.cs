using Quill.Devices;

namespace Zeph.Devices;

/// <summary>The push messages of a mobile device.</summary>
[NotBuilt]
public sealed class AndroidPushNotificationService : PushNotificationService;
