using System.Threading.Tasks;
using Tmds.DBus.Protocol;

namespace Vantor.Devices;

/// <summary>
/// Asks a Linux desktop to leave the screen on until this is disposed. Under Wayland, resetting the X server's count of idle seconds has no
/// effect on it.
/// </summary>
sealed class ScreenSaverHold : IDisposable
{
    const string Service = "org.freedesktop.ScreenSaver", Path = "/org/freedesktop/ScreenSaver";

    readonly DBusConnection? _Bus;

    /// <summary>The game does not wait for the desktop, which may be slow or lack this service.</summary>
    public ScreenSaverHold()
    {
        if (Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is not { Length: > 0 } address)
            return;
        _Bus = new DBusConnection(address);
        Task.Run(() => Ask(_Bus));
    }

    /// <summary>The desktop lets the screen dim again as soon as the connection is closed.</summary>
    public void Dispose() => _Bus?.Dispose();

    static async Task Ask(DBusConnection bus)
    {
        try
        {
            await bus.ConnectAsync();
            await bus.CallMethodAsync(Request(bus));
        }
        catch (Exception exception)
        {
            Log.Info($"The desktop was not asked to leave the screen on: {exception.Message}");
        }
    }

    static MessageBuffer Request(DBusConnection bus)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Path, Service, "Inhibit", "ss");
        writer.WriteString(SystemMessage.Title);
        writer.WriteString("The game is running.");
        return writer.CreateMessage();
    }
}
