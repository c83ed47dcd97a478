using System.Net;
using System.Net.Sockets;
using TamberLib.Remote.Matchmaking;
using Request = TamberLib.Remote.Matchmaking.MatchmakerRequestImplementation;

namespace Quill.Tests;

/// <summary>A connection to the matchmaker that only does what a test asks for.</summary>
public sealed class MatchSeeker : IDisposable
{
    public const string Ship = "pawn_ship_destroyer_tarrick";

    readonly MatchmakerMessageStream _Stream;

    public MatchSeeker(TestServers servers, ClientMatchmakerRegister<Request> wish)
    {
        _Stream = new MatchmakerMessageStream(Dial(servers));
        _Stream.Write(wish);

        // The first report says that the search has its place, so the matchmaker has the seekers in the same order as the test.
        First = _Stream.Read();
    }

    public MatchmakerMessage? First { get; }

    public static Socket Dial(TestServers servers)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        socket.Connect(IPAddress.Loopback, servers.Address.MatchmakerPort);
        return socket;
    }

    public static ClientMatchmakerRegister<Request> Wish(TestServers servers, Action<Request>? change = null, params string[] maps)
    {
        var id = Guid.NewGuid();
        var offered = (maps is [] ? ["bay"] : maps).Select(map => new AvailableMapData { Name = map });
        var ship = new EquippedShip { ShipItemId = Ship };
        var player = new MatchmakerPlayerData { UserId = id.ToString(), Ships = [ship], PreferredTeam = -1, AvailableMaps = [.. offered] };
        var request = new Request { TeamsCount = 2, PlayersInTeam = 5, MatchmakerPlayerData = player };
        change?.Invoke(request);
        return new() { MatchParams = request, Ticket = servers.Tickets.Issue(id) };
    }

    /// <summary>The next message that is not a report of progress; null at the end.</summary>
    public MatchmakerMessage? Verdict()
    {
        var message = _Stream.Read();
        return message is ServerMatchingStatus<MatchingStatsImplementation> ? Verdict() : message;
    }

    public void Answer(Guid match, bool yes) => _Stream.Write(new ClientHostMatchAccepted { MatchId = match, Acceptance = yes });

    public void Dispose() => _Stream.Dispose();
}
