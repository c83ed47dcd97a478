using System.Net;
using System.Threading.Tasks;
using LiteNetLib;
using Quill.Transport;

namespace Quill.Net;

/// <summary>
/// A line to the host of rooms that dials again whenever it is down, with pauses that grow. Its events are raised from <see cref="Poll"/>;
/// a thread of the socket keeps the line alive through long frames.
/// </summary>
sealed class RoomConnection : IDisposable
{
    const double FirstPauseSeconds = 0.25, MaxPauseSeconds = 4;

    readonly string _Host;
    readonly int _Port;
    readonly Func<string> _Ticket;
    readonly NetManager _Socket;
    Task<IPAddress[]>? _LookUp;
    bool _IsDialling;
    int _Failures;
    double _NextAttempt;

    public RoomConnection(string host, int port, Func<string> ticket)
    {
        _Host = host;
        _Port = port;
        _Ticket = ticket;
        var events = new EventBasedNetListener();
        events.PeerConnectedEvent += OnConnected;
        events.PeerDisconnectedEvent += (_, end) => OnDown(end.Reason.ToString());
        events.ConnectionRequestEvent += request => request.RejectForce();
        events.NetworkReceiveEvent += (_, packet, _, _) => OnPacket(packet);
        _Socket = RoomWire.CreateSocket(events);
        _Socket.EnableStatistics = true;
        if (!_Socket.Start())
            throw new PlainException("This computer does not let the game open a network port.");
    }

    public event Action? Connected;

    /// <summary>The line has broken, or an attempt has failed; with the cause.</summary>
    public event Action<string>? Down;
    public event Action<RoomPacket, byte[]>? Received;

    /// <summary>Null while the line is down.</summary>
    public NetPeer? Peer { get; private set; }

    public void Poll()
    {
        _Socket.PollEvents();
        if (Peer is null && !_IsDialling && _Socket.IsRunning && Clock.Current.RealTime >= _NextAttempt)
            Dial();
    }

    /// <summary>Tells the host, so that it need not wait for the silence.</summary>
    public void Dispose()
    {
        Peer = null;
        _Socket.Stop();
    }

    void Dial()
    {
        _LookUp ??= HostAddresses.FindAsync(_Host);
        if (!_LookUp.IsCompleted)
            return;

        var addresses = _LookUp.Exception is null ? _LookUp.Result : [];
        _LookUp = null;
        _IsDialling = addresses.Length > 0
            && _Socket.Connect(new IPEndPoint(addresses[_Failures % addresses.Length], _Port), RoomWire.Hello(_Ticket())) is not null;
        if (!_IsDialling)
            OnDown(nameof(DisconnectReason.UnknownHost));
    }

    void OnConnected(NetPeer peer)
    {
        Peer = peer;
        _IsDialling = false;
        _Failures = 0;
        Connected?.Invoke();
    }

    void OnDown(string cause)
    {
        if (Peer is null)
            _Failures++;
        _NextAttempt = Clock.Current.RealTime + Math.Min(FirstPauseSeconds * Math.Pow(2, _Failures), MaxPauseSeconds);
        Peer = null;
        _IsDialling = false;
        Down?.Invoke(cause);
    }

    void OnPacket(NetPacketReader packet)
    {
        try
        {
            if (packet.TryGetByte(out byte kind))
                Received?.Invoke((RoomPacket)kind, packet.GetRemainingBytes());
        }
        catch (Exception exception)
        {
            Log.Once("A packet from the host of rooms", exception);
        }
    }
}
