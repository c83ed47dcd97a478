using Quill.Online.Rooms;

namespace Quill.Net;

/// <summary>Hands each part of a snapshot to the services that are an <see cref="ISnapshotDataUpdateReceiver{T}"/> of it.</summary>
public abstract class SnapshotDataBroadcaster<TSnapshot>
{
    [Dependency] readonly Container _Container = null!;

    readonly Dictionary<Type, object> _ReceiversCache = [];

    public abstract void Broadcast(TSnapshot snapshot, int timestamp);

    /// <summary>A receiver that throws is logged, and the others still get their parts.</summary>
    protected void Deliver<T>(T? part, int timestamp) where T : class
    {
        if (part is null)
            return;
        foreach (var receiver in ReceiversOf<T>())
        {
            try
            {
                receiver.ReceiveSnapshotDataUpdate(part, timestamp);
            }
            catch (Exception exception)
            {
                Log.Once($"{receiver.GetType().Name}, given a snapshot,", exception);
            }
        }
    }

    /// <summary>
    /// The services that want this part of a snapshot. If there are none, that is not remembered: the context may not have loaded them yet.
    /// </summary>
    List<ISnapshotDataUpdateReceiver<T>> ReceiversOf<T>()
    {
        if (_ReceiversCache.TryGetValue(typeof(T), out object? known))
            return (List<ISnapshotDataUpdateReceiver<T>>)known;
        var receivers = _Container.ResolveAll<ISnapshotDataUpdateReceiver<T>>();
        if (receivers.Count > 0)
            _ReceiversCache[typeof(T)] = receivers;
        return receivers;
    }
}
