using Quill.Device;

namespace Zeph.Device;

/// <summary>The push messages of a mobile device.</summary>
[NotBuilt]
public sealed class AndroidPushNotificationService : PushNotificationService;
