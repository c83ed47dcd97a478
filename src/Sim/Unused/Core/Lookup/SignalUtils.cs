namespace Zeph.Core.Lookup;

[UnusedByGame]
public static class SignalUtils
{
    /// <summary>Queues a signal in the entity's buffer of its type, for a later system to fire.</summary>
    public static void ScheduleSignal<T>(this World world, Entity signalEntity, T signal) where T : struct, IBufferElement =>
        world.Buffer<T>(signalEntity).Add(signal);
}
