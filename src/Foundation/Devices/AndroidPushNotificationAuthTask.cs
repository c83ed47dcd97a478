using Quill.Tasks;

namespace Quill.Devices;

/// <summary>Asks for the permission to send notifications, on a device that supports them, and does not wait for the answer.</summary>
public sealed class AndroidPushNotificationAuthTask : AutoCompletedTask
{
    protected override void AutoCompletedRun()
    {
        if (App.Current.Device.PushMessages is { CanSend: true } messages)
            messages.AskPermission();
    }
}
