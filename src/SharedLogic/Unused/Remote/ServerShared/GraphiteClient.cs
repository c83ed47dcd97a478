/*
 * Formats each statistic as a text line, queues it, and drains the queue over TCP whenever a
 * connection exists. _Sync guards the queue, the client and the flags, so ValidateConnection and
 * SendWaiting must be called while holding it. Connecting happens on a pool thread, outside the
 * lock. A finished attempt sends nothing itself: waiting lines go out with the next SendStat.
 */
using System.Globalization;
using System.Net.Sockets;
using System.Text;

namespace TamberLib.Remote.ServerShared;

/// <summary>
/// Sends statistics as lines of Graphite's plaintext protocol. Without a connection, it keeps the newest lines until there is one.
/// </summary>
[UnusedByGame]
public sealed class GraphiteClient : StatsClient, IDisposable
{
    const int MaxWaitingLines = 50_000;
    const int MsBetweenAttempts = 10_000;

    readonly LimitedQueue<string> _MessageQueue = new(MaxWaitingLines);
    readonly Lock _Sync = new();
    readonly string _Host;
    readonly int _Port;
    TcpClient? _Client;
    long _RetryTime;
    bool _Connecting, _Disposed;

    public GraphiteClient(string host, int port)
    {
        _Host = host;
        _Port = port;
        lock (_Sync)
            ValidateConnection();
    }

    public override void SendStat(string counter, object value, long ts)
    {
        // The invariant culture keeps the decimal point a dot. A float is widened first, so 0.1f
        // is written as 0.10000000149011612.
        string line = string.Create(CultureInfo.InvariantCulture, $"{counter} {(value is float single ? (double)single : value)} {ts}");
        lock (_Sync)
        {
            if (_Disposed)
            {
                Log.Warning($"Can't send stat {line}. Client disposed");
                return;
            }

            _MessageQueue.Enqueue(line);
            if (ValidateConnection())
                SendWaiting(_Client!);
        }
    }

    public void Dispose()
    {
        lock (_Sync)
        {
            _Disposed = true;
            _Client?.Dispose();
        }
    }

    void SendWaiting(TcpClient client)
    {
        try
        {
            // A line leaves the queue only after its write has returned, so one that fails stays
            // in front for a later call.
            while (_MessageQueue.TryPeek(out string? line))
            {
                client.GetStream().Write(Encoding.UTF8.GetBytes(line + "\n"));
                _MessageQueue.Dequeue();
            }
        }
        catch (Exception exception) when (exception is IOException or InvalidOperationException)
        {
            Log.Warning($"Can't send stat. Error: {exception.Message}");
        }
    }

    /// <summary>Whether there is a connection. If not, and enough time has passed, starts an attempt.</summary>
    bool ValidateConnection()
    {
        if (_Client is { Connected: true })
            return true;
        if (_Connecting || Environment.TickCount64 < _RetryTime)
            return false;

        // Set under the lock before queueing, so no other call can start a second attempt or
        // dispose the client that is connecting.
        _Connecting = true;
        // Counted from the start of an attempt, not from its failure.
        _RetryTime = Environment.TickCount64 + MsBetweenAttempts;
        _Client?.Dispose();
        _Client = new TcpClient();
        ThreadPool.QueueUserWorkItem(Connect, _Client, preferLocal: false);
        return false;
    }

    void Connect(TcpClient client)
    {
        // An exception escaping here would end the process.
        try
        {
            client.Connect(_Host, _Port);
        }
        catch (Exception exception)
        {
            Log.Warning($"{_Host}:{_Port} connection error: {exception.Message}");
        }

        lock (_Sync)
            _Connecting = false;
    }
}
