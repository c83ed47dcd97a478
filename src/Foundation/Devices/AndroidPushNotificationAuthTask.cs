using Zeph.Hosting;

namespace Quill.Devices;

/// <summary>Asks for the permission to send push messages.</summary>
[NotBuilt]
public sealed class AndroidPushNotificationAuthTask : NotBuiltTask;
