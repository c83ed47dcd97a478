using System.Net.Sockets;

namespace TamberLib.Remote.Matchmaking;

/// <summary>
/// The client's end of one connection to the matchmaker. A thread of its own connects and then reads, and raises every event there:
/// subscribe before <see cref="Connect"/>. Whatever cannot be read or is not for a client ends the connection; nothing reconnects.
/// </summary>
public sealed class MatchmakerClientProtocol : IDisposable
{
    const int ConnectAttempts = 6, RetryMs = 100;

    readonly CancellationTokenSource _Closing = new();
    Thread? _Thread;
    volatile MatchmakerMessageStream? _Stream;

    /// <summary>The client is to host a match, and owes the promise an answer.</summary>
    public event Action<JoinMatchPromise>? OnHostMatch;
    public event Action<MatchmakerMatchImplementation>? OnJoinMatch;

    /// <summary>Also raised, with <see cref="KickReason.Disconnect"/>, when a connection has ended.</summary>
    public event Action<KickReason>? OnKicked;
    public event Action<MatchingStatsImplementation>? OnMatchingInfo;
    public event Action<ServerStats>? OnServerInfo;

    public bool CanWrite => _Stream is not null;

    /// <summary>Returns at once; <see cref="CanWrite"/> tells when the connection stands.</summary>
    public void Connect(string host, int port)
    {
        _Thread = new Thread(() => Run(host, port)) { IsBackground = true, Name = "MatchmakerMessageProcessor" };
        _Thread.Start();
    }

    /// <summary>Asks for a match. False without a connection.</summary>
    public bool Register(MatchmakerRequestImplementation request, string? ticket = null) =>
        Send(new ClientMatchmakerRegister<MatchmakerRequestImplementation> { MatchParams = request, Ticket = ticket });

    /// <summary>Ends the connection or the attempts at it. No event follows, unless one of them has called this.</summary>
    public void Dispose()
    {
        _Closing.Cancel();
        if (_Thread != Thread.CurrentThread)
            _Thread?.Join();
    }

    internal bool Send(MatchmakerMessage message) => _Stream?.Write(message) == true;

    void Run(string host, int port)
    {
        try
        {
            if (Dial(host, port) is { } socket)
                Listen(socket);
        }
        catch (OperationCanceledException)
        {
            // It was disposed while it was still connecting.
        }
        catch (Exception exception)
        {
            // Whoever waits for an answer has heard of the end, and reports the failure.
            Log.Warning($"The connection to the matchmaker was given up: {exception.Message}");
        }
    }

    /// <summary>Tries IPv6 and IPv4 in turn.</summary>
    Socket? Dial(string host, int port)
    {
        for (int left = ConnectAttempts - 1; ; left--)
        {
            Socket? socket = null;
            try
            {
                var family = left % 2 == 1 ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork;
                socket = new Socket(family, SocketType.Stream, ProtocolType.Tcp);
                socket.ConnectAsync(host, port, _Closing.Token).AsTask().WaitAsync(_Closing.Token).GetAwaiter().GetResult();
                var connected = socket;
                socket = null;
                return connected;
            }
            catch (Exception exception) when (exception is SocketException or NotSupportedException or ArgumentException)
            {
                // The first family failing is the usual thing, so only giving up is worth a warning.
                Log.Write(new LogEntry(left == 0 ? LogLevel.Warning : LogLevel.Info, $"{left}: Connect error {exception.Message}"));
            }
            finally
            {
                socket?.Dispose();
            }
            if (left == 0 || _Closing.Token.WaitHandle.WaitOne(RetryMs))
                return null;
        }
    }

    void Listen(Socket socket)
    {
        using var stream = new MatchmakerMessageStream(socket);
        using var wakeUp = _Closing.Token.Register(stream.Dispose);
        _Stream = stream;
        try
        {
            while (stream.Read() is { } message)
                Process(message);
        }
        finally
        {
            _Stream = null;
            OnKicked?.Invoke(KickReason.Disconnect);
        }
    }

    void Process(MatchmakerMessage message)
    {
        switch (message)
        {
            case ServerHostMatch<MatchmakerRequestImplementation, MatchmakerMatchImplementation> { Match: { } hosted }:
                OnHostMatch?.Invoke(new JoinMatchPromise(this, hosted));
                break;
            case ServerJoinMatch<MatchmakerRequestImplementation, MatchmakerMatchImplementation> { Match: { } joined }:
                OnJoinMatch?.Invoke(joined);
                break;
            case ServerMatchingStatus<MatchingStatsImplementation> { State: { } progress }:
                OnMatchingInfo?.Invoke(progress);
                break;
            case ServerClientKick kick:
                OnKicked?.Invoke(kick.Reason);
                break;
            case ServerCurrentStats load:
                OnServerInfo?.Invoke(load.Stats);
                break;
            default:
                throw new InvalidDataException($"Message type '{message.Type}' not supported");
        }
    }
}

/// <summary>The open question whether this client hosts a match. The matchmaker sends the others only after a yes.</summary>
public sealed class JoinMatchPromise(MatchmakerClientProtocol client, MatchmakerMatchImplementation match)
{
    public MatchmakerMatchImplementation Match => match;
    public bool Answered { get; private set; }

    /// <summary>False when it has been answered before, or the connection is gone.</summary>
    public bool TryAnswer(bool doAcceptMatch)
    {
        if (Answered)
            return false;
        Answered = true;
        return client.Send(new ClientHostMatchAccepted { MatchId = match.Id, Acceptance = doAcceptMatch });
    }
}
