using MessagePack;
using Quill.Protocol.Messages;
using Quill.Serialization;
using Quill.Signals;

namespace Zeph.Weapons.Sending;

/// <summary>Shots as the room and the other clients know them.</summary>
static class Shots
{
    /// <param name="rotation">Euler degrees.</param>
    public static ShootData Of(Vector3 position, Vector3 rotation, int timestamp, uint projectileId) =>
        new() { Position = position, Rotation = rotation, ShootTimestamp = timestamp, ProjectileId = projectileId };

    /// <summary>Adds what its kind of projectile needs beyond a pose.</summary>
    public static ShootData With<T>(this ShootData shot, T attached)
    {
        shot.AttachedData = MessagePackSerializer.Serialize(attached, MessagePackFormat.Options);
        return shot;
    }

    /// <summary>A listener that fails costs this one shot, and not those behind it.</summary>
    public static void Announce<T>(this SignalBus bus, T signal)
    {
        try
        {
            bus.FireSignal(signal);
        }
        catch (Exception exception)
        {
            Log.Once($"A listener of {typeof(T).Name}", exception);
        }
    }
}
