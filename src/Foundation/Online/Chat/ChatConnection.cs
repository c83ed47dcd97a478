using System.Net;
using System.Net.Sockets;
using System.Threading.Tasks;
using LiteNetLib;
using Quill.Net;
using TamberLib.Remote.Chat;

namespace TamberLib.Online.Chat;

/// <summary>
/// One attempt to connect to the chat server, and the resulting connection. The transport's threads keep it alive through a long frame; its
/// events are raised only inside <see cref="Poll"/>, and never after <see cref="Dispose"/>.
/// </summary>
sealed class ChatConnection : IDisposable
{
    const int MillisecondsOfSilence = 15_000;

    readonly NetManager _Net;
    readonly Task<IPAddress[]> _Addresses;
    readonly int _Port, _Attempt;
    NetPeer? _Server;
    bool _IsDisposed;

    /// <param name="attempt">Each goes to another of the host's addresses, since the server may listen on only one.</param>
    public ChatConnection(string host, int port, int attempt)
    {
        QuietNetLogger.Install();
        var listener = new EventBasedNetListener();
        listener.ConnectionRequestEvent += request => request.RejectForce();
        listener.PeerConnectedEvent += _ => Opened?.Invoke();
        listener.PeerDisconnectedEvent += (_, _) => Closed?.Invoke();
        listener.DeliveryEvent += (_, onDelivered) => ((Action)onDelivered)();
        listener.NetworkReceiveEvent += (_, reader, _, _) => Received?.Invoke(reader.GetRemainingBytes());
        _Net = new NetManager(listener)
        {
            AutoRecycle = true,
            MaxFragmentsCount = Consts.MaxFragments,
            DisconnectTimeout = MillisecondsOfSilence,
        };
        _Addresses = HostAddresses.FindAsync(host);
        _Port = port;
        _Attempt = attempt;
    }

    public event Action? Opened, Closed;
    public event Action<byte[]>? Received;

    public void Poll()
    {
        if (_Server is not null)
            _Net.PollEvents();
        else if (_Addresses.IsCompleted && !TryCall())
            Closed?.Invoke();
    }

    /// <param name="onDelivered">Called inside <see cref="Poll"/> once the server has confirmed the packet.</param>
    public void Send(byte[] packet, Action? onDelivered) =>
        _Server!.SendWithDeliveryEvent(packet, channelNumber: 0, Consts.DefaultDeliveryMethod, onDelivered);

    public void Dispose()
    {
        if (_IsDisposed)
            return;
        _IsDisposed = true;
        Opened = Closed = null;
        Received = null;
        _Server?.Disconnect();

        // Stopping waits for the transport's threads, which must not block a frame.
        ThreadPool.QueueUserWorkItem(_ => _Net.Stop());
    }

    bool TryCall()
    {
        if (_Addresses.Exception is not null || _Addresses.Result.Length == 0)
            return false;

        var address = _Addresses.Result[_Attempt % _Addresses.Result.Length];
        _Net.IPv6Enabled = address.AddressFamily == AddressFamily.InterNetworkV6;
        _Server = _Net.Start() ? _Net.Connect(new IPEndPoint(address, _Port), Consts.ChatAppId) : null;
        return _Server is not null;
    }
}
