using System.Net.Sockets;

namespace TamberLib.Remote.Matchmaking;

/// <summary>
/// The client's end of one connection to the matchmaker. It connects and reads on a separate thread, which also raises all events:
/// subscribe before <see cref="Connect"/>. A message that cannot be read or is not meant for a client ends the connection, and nothing
/// reconnects.
/// </summary>
public sealed class MatchmakerClientProtocol : IDisposable
{
    const int ConnectAttempts = 6, RetryMs = 100;

    readonly CancellationTokenSource _Closing = new();
    Thread? _Thread;
    volatile MatchmakerMessageStream? _Stream;

    /// <summary>The client is asked to host a match and must answer the promise.</summary>
    public event Action<JoinMatchPromise>? OnHostMatch;
    public event Action<MatchmakerMatchImplementation>? OnJoinMatch;

    /// <summary>The matchmaker has dropped the request or, with <see cref="KickReason.Disconnect"/>, the connection has ended.</summary>
    public event Action<KickReason>? OnKicked;
    public event Action<MatchingStatsImplementation>? OnMatchingInfo;
    public event Action<ServerStats>? OnServerInfo;

    public bool CanWrite => _Stream is not null;

    /// <summary>Returns at once; <see cref="CanWrite"/> says when the connection is established.</summary>
    public void Connect(string host, int port)
    {
        _Thread = new Thread(() => Run(host, port)) { IsBackground = true, Name = "MatchmakerMessageProcessor" };
        _Thread.Start();
    }

    /// <summary>Asks for a match. False without a connection.</summary>
    public bool Register(MatchmakerRequestImplementation request, string? ticket = null) =>
        Send(new ClientMatchmakerRegister<MatchmakerRequestImplementation> { MatchParams = request, Ticket = ticket });

    /// <summary>Closes the connection or stops connecting. No event follows, unless this is called from an event handler.</summary>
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
        catch (Exception exception)
        {
            // The subscribers have already been notified of the end, and report the failure.
            Log.Warning($"The connection to the matchmaker was given up: {exception.Message}");
        }
    }

    /// <summary>Null if no attempt succeeds, or when it is disposed.</summary>
    Socket? Dial(string host, int port)
    {
        for (int left = ConnectAttempts - 1; ; left--)
        {
            try
            {
                return HostAddresses.ConnectAsync(host, port, _Closing.Token).GetAwaiter().GetResult();
            }
            catch (OperationCanceledException)
            {
                return null;
            }
            catch (Exception exception) when (exception is SocketException or ArgumentException)
            {
                Log.Write(new LogEntry(left == 0 ? LogLevel.Warning : LogLevel.Info, $"{left}: Connect error {exception.Message}"));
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

/// <summary>Asks whether this client hosts a match. The matchmaker sends the match to the other players only after a yes.</summary>
public sealed class JoinMatchPromise(MatchmakerClientProtocol client, MatchmakerMatchImplementation match)
{
    public MatchmakerMatchImplementation Match => match;
    public bool Answered { get; private set; }

    /// <summary>False if it was answered before or the connection is gone.</summary>
    public bool TryAnswer(bool doAcceptMatch)
    {
        if (Answered)
            return false;
        Answered = true;
        return client.Send(new ClientHostMatchAccepted { MatchId = match.Id, Acceptance = doAcceptMatch });
    }
}
