namespace Zeph.Net.Movement;

/// <summary>
/// Stands between an entity and the network. On the client that runs the entity it keeps what is to be sent; on the others, what came last.
/// </summary>
public abstract class NetworkController : IComponent
{
    int? _LastTimestamp;

    /// <summary>Whether nothing has come yet, or nothing for too long to act on it.</summary>
    public bool Lag => _LastTimestamp is not { } last || Maths.TicksBetween(last, Clock.Current.TickCount) >= LagMilliseconds;

    /// <summary>Whether its entity has been run here since the last sending.</summary>
    public bool Written { get; set; }

    protected abstract int LagMilliseconds { get; }

    /// <summary>Takes the state of an entity that this client runs.</summary>
    public abstract void Write(World world, Entity entity);

    /// <summary>Gives an entity of another client the state that came last.</summary>
    public abstract void Read(World world, Entity entity);

    public abstract void Send(ref StateStream stream);

    /// <param name="timestamp">When the state was true, by this client's ticks.</param>
    public void Receive(ref StateStream stream, int timestamp)
    {
        if (TryReceive(ref stream, timestamp))
            _LastTimestamp = timestamp;
    }

    /// <summary>False, with nothing changed, when the stream is spoilt.</summary>
    protected abstract bool TryReceive(ref StateStream stream, int timestamp);
}
