using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Zeph.Tests.Online;

/// <summary>Sits between one client and a UDP port, and treats the datagrams in both directions as a real network does.</summary>
public sealed class PoorLine : IDisposable
{
    const int HeaderBytes = 28, PollMicroseconds = 2000;

    readonly Socket _Inside = NewSocket();
    readonly PriorityQueue<(byte[] Bytes, bool IsDown), double> _UnderWay = new();
    readonly Stopwatch _Watch = Stopwatch.StartNew();
    readonly Random _Random;
    readonly IPEndPoint _Server;
    readonly Thread _Thread;
    Socket _Outside = NewSocket();
    EndPoint? _Client;
    volatile bool _IsStopping, _HasNewAddress;

    /// <param name="seed">Decides which datagrams are lost or late, so that players with the same one would lose theirs together.</param>
    public PoorLine(int serverPort, int seed = 1)
    {
        _Random = new Random(seed);
        _Server = new IPEndPoint(IPAddress.Loopback, serverPort);
        _Thread = new Thread(Run) { IsBackground = true };
        _Thread.Start();
    }

    public int Port => ((IPEndPoint)_Inside.LocalEndPoint!).Port;

    /// <summary>In one direction. Each datagram takes up to the jitter more or less, and so may overtake others.</summary>
    public double DelayMs { get; init; }
    public double JitterMs { get; init; }

    /// <summary>The share that is lost; 1 cuts the line.</summary>
    public double Loss { get; set; }

    /// <summary>With the headers of IP and UDP.</summary>
    public long BytesUp { get; private set; }
    public long BytesDown { get; private set; }

    /// <summary>From now on the server sees the client at another port, as after a router's restart.</summary>
    public void ChangeAddress() => _HasNewAddress = true;

    public void Dispose()
    {
        _IsStopping = true;
        _Thread.Join();
        _Inside.Dispose();
        _Outside.Dispose();
    }

    static Socket NewSocket()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return socket;
    }

    void Run()
    {
        var buffer = new byte[ushort.MaxValue];
        List<Socket> readable = [];
        while (!_IsStopping)
        {
            if (_HasNewAddress)
                MoveOut();
            readable.AddRange(_Inside, _Outside);
            Socket.Select(readable, null, null, PollMicroseconds);
            readable.ForEach(socket => Take(socket, buffer));
            readable.Clear();
            while (_UnderWay.TryPeek(out var datagram, out double due) && due <= _Watch.Elapsed.TotalMilliseconds)
            {
                _UnderWay.Dequeue();
                (datagram.IsDown ? _Inside : _Outside).SendTo(datagram.Bytes, datagram.IsDown ? _Client! : _Server);
            }
        }
    }

    void MoveOut()
    {
        _HasNewAddress = false;
        _Outside.Dispose();
        _Outside = NewSocket();
    }

    void Take(Socket socket, byte[] buffer)
    {
        EndPoint from = new IPEndPoint(IPAddress.Any, 0);
        int length = socket.ReceiveFrom(buffer, ref from);
        bool isDown = socket == _Outside;
        if (isDown)
        {
            BytesDown += HeaderBytes + length;
        }
        else
        {
            BytesUp += HeaderBytes + length;
            _Client = from;
        }

        double due = _Watch.Elapsed.TotalMilliseconds + DelayMs + JitterMs * (2 * _Random.NextDouble() - 1);
        if (_Random.NextDouble() >= Loss)
            _UnderWay.Enqueue((buffer[..length], isDown), due);
    }
}
