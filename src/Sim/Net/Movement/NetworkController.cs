namespace Zeph.Net.Movement;

/// <summary>
/// Links an entity with the network. On the client that runs the entity it holds the state to send; on the others, the last one received.
/// </summary>
public abstract class NetworkController : IComponent
{
    int? _LastTimestamp;

    /// <summary>Whether nothing has arrived yet, or nothing recent enough to act on.</summary>
    public bool Lag => _LastTimestamp is not { } last || Maths.TicksBetween(last, Clock.Current.TickCount) >= LagMilliseconds;

    /// <summary>Whether this client has written the entity's state since the last sending.</summary>
    public bool Written { get; set; }

    protected abstract int LagMilliseconds { get; }

    /// <summary>Takes the state of an entity that this client runs.</summary>
    public abstract void Write(World world, Entity entity);

    /// <summary>Gives an entity of another client the last state received.</summary>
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
