using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Zeph.Tests.Online;

/// <summary>Sits between one client and a UDP port, and treats the datagrams in both directions as a real network does.</summary>
public sealed class PoorLine : IDisposable
{
    const int HeaderBytes = 28, PollMicroseconds = 2000;

    readonly Socket _Socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly PriorityQueue<(byte[] Bytes, EndPoint To), double> _UnderWay = new();
    readonly Stopwatch _Watch = Stopwatch.StartNew();
    readonly Random _Random;
    readonly IPEndPoint _Server;
    readonly Thread _Thread;
    EndPoint? _Client;
    volatile bool _IsStopping;

    /// <param name="seed">Decides which datagrams are lost or late, so that players with the same one would lose theirs together.</param>
    public PoorLine(int serverPort, int seed = 1)
    {
        _Random = new Random(seed);
        _Server = new IPEndPoint(IPAddress.Loopback, serverPort);
        _Socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        _Thread = new Thread(Run) { IsBackground = true };
        _Thread.Start();
    }

    public int Port => ((IPEndPoint)_Socket.LocalEndPoint!).Port;

    /// <summary>In one direction. Each datagram takes up to the jitter more or less, and so may overtake others.</summary>
    public double DelayMs { get; init; }
    public double JitterMs { get; init; }

    /// <summary>The share that is lost; 1 cuts the line.</summary>
    public double Loss { get; set; }

    /// <summary>With the headers of IP and UDP.</summary>
    public long BytesUp { get; private set; }
    public long BytesDown { get; private set; }

    public void Dispose()
    {
        _IsStopping = true;
        _Thread.Join();
        _Socket.Dispose();
    }

    void Run()
    {
        var buffer = new byte[ushort.MaxValue];
        while (!_IsStopping)
        {
            if (_Socket.Poll(PollMicroseconds, SelectMode.SelectRead))
                Take(buffer);
            while (_UnderWay.TryPeek(out var datagram, out double due) && due <= _Watch.Elapsed.TotalMilliseconds)
            {
                _UnderWay.Dequeue();
                _Socket.SendTo(datagram.Bytes, datagram.To);
            }
        }
    }

    void Take(byte[] buffer)
    {
        EndPoint from = new IPEndPoint(IPAddress.Any, 0);
        int length = _Socket.ReceiveFrom(buffer, ref from);
        bool isDown = from.Equals(_Server);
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
            _UnderWay.Enqueue((buffer[..length], isDown ? _Client! : _Server), due);
    }
}
