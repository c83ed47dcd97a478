using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Quill.Chat;
using Quill.Matchmaking;
using Quill.Net;
using Quill.Rooms;
using Quill.Web;

namespace Quill.Hosting;

/// <summary>The servers of one process. Each listens from its creation to its disposal, and they do not know each other.</summary>
public sealed class ServerSet : IDisposable
{
    public const string Usage = $"""
          --listen ADDRESS   where to listen: 0.0.0.0 lets other machines in; without it only this one can join
          --port NUMBER      the web server's port, 8000 unless given; chat, rooms and matchmaker take +1, +2 and +500
          --data DIR         the folder of profiles and secrets
          --only KINDS       start only some of them, such as rooms or chat,web; with a copy of the other folder's ticket.key
                             they know the players who have logged in there
        {MatchmakerServer.Usage}
        """;

    /// <summary>In the order of their start. The web server stops last, since the others ask it who is banned.</summary>
    static readonly (string Name, Func<ServerSetup, IDisposable> Start)[] _Kinds =
    [
        ("web", setup => new WebServer(setup)),
        ("chat", setup => new ChatServer(setup)),
        ("rooms", setup => new RoomHost(setup)),
        ("matchmaker", setup => new MatchmakerServer(setup)),
    ];

    readonly List<IDisposable> _Running = [];

    /// <param name="adapt">Can replace the content or the clock of the servers.</param>
    public ServerSet(CommandLine line, DataFolder data, Func<ServerSetup, ServerSetup>? adapt = null)
    {
        var listen = line.Has("--listen") ? AddressOf(line.Value("--listen")) : IPAddress.Loopback;
        var address = ServerAddress.Parse($"{NameOf(listen)}:{line.Number<int>("--port") ?? ServerAddress.UsualWebPort}");
        Setup = new ServerSetup(listen, address, data, Tickets.LoadOrCreate(data), line);
        Setup = adapt?.Invoke(Setup) ?? Setup;
        try
        {
            var wanted = line.Value("--only")?.Split(',') ?? _Kinds.Select(each => each.Name);
            foreach (string kind in wanted.OrderBy(name => Array.FindIndex(_Kinds, each => each.Name == name)))
                _Running.Add(Start(kind));
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public ServerSetup Setup { get; }

    /// <summary>Whether players can log in here; otherwise only players who have logged in elsewhere can join.</summary>
    public bool HasLogin => _Running.OfType<WebServer>().Any();

    /// <summary>
    /// The addresses at which players can reach these servers. Few networks can resolve a machine's name, so it is used only if there is no
    /// IP address.
    /// </summary>
    public IEnumerable<ServerAddress> Addresses => IsEverywhere(Setup.Listen)
        ? NumbersOfThisMachine(Setup.Listen.AddressFamily)
            .Select(number => Setup.Address with { Host = number })
            .DefaultIfEmpty(Setup.Address)
        : [Setup.Address];

    /// <summary>Whether other machines can join, but none outside this network by the <see cref="Addresses"/>.</summary>
    public bool IsPrivate => Addresses.All(address => IPAddress.TryParse(address.Host, out var number) && number.IsPrivate());

    [UnusedByGame]
    public T Get<T>() => _Running.OfType<T>().Single();

    public void Dispose()
    {
        for (int i = _Running.Count - 1; i >= 0; i--)
            _Running[i].Dispose();
        _Running.Clear();
    }

    static IPAddress AddressOf(string? text) => IPAddress.TryParse(text, out var address)
        ? address
        : throw new PlainException($"--listen needs an address like 0.0.0.0, not '{text}'.");

    static bool IsEverywhere(IPAddress listen) => listen.Equals(IPAddress.Any) || listen.Equals(IPAddress.IPv6Any);

    static string NameOf(IPAddress listen)
    {
        if (IsEverywhere(listen))
            return Dns.GetHostName();
        return listen.AddressFamily == AddressFamily.InterNetworkV6 ? $"[{listen}]" : listen.ToString();
    }

    /// <summary>
    /// Prefers networks with a gateway, if there are any: the others mostly connect virtual machines on this one. Where cable and Wi-Fi lead
    /// into one network, only the address from which the system sends is named: at the other one, players could log in, but no battle would
    /// load.
    /// </summary>
    static IEnumerable<string> NumbersOfThisMachine(AddressFamily family)
    {
        var networks = NetworkInterface.GetAllNetworkInterfaces()
            .Where(network => network.OperationalStatus is OperationalStatus.Up)
            .Where(network => network.NetworkInterfaceType is not NetworkInterfaceType.Loopback)
            .Select(network => network.GetIPProperties())
            .ToLookup(network => network.GatewayAddresses.Count > 0);
        return (networks.Contains(true) ? networks[true] : networks[false])
            .SelectMany(network => SenderToGateway(network, family) is { } sender
                ? [sender]
                : network.UnicastAddresses.Select(own => own.Address))
            .Where(own => own.AddressFamily == family && !own.IsIPv6LinkLocal)
            .Distinct()
            .Select(NameOf);
    }

    /// <summary>Connecting a UDP socket sends nothing; the system only looks up the route. Null without a gateway, or a route to it.</summary>
    static IPAddress? SenderToGateway(IPInterfaceProperties network, AddressFamily family)
    {
        var gateway = network.GatewayAddresses.Select(gateway => gateway.Address)
            .FirstOrDefault(gateway => gateway.AddressFamily == family && !gateway.IsIPv6LinkLocal);
        if (gateway is null)
            return null;

        using var socket = new Socket(family, SocketType.Dgram, ProtocolType.Udp);
        try
        {
            socket.Connect(gateway, ServerAddress.UsualWebPort);
            return (socket.LocalEndPoint as IPEndPoint)?.Address;
        }
        catch (SocketException)
        {
            return null;
        }
    }

    IDisposable Start(string kind)
    {
        var start = _Kinds.FirstOrDefault(each => each.Name == kind).Start
            ?? throw new PlainException($"There is no server '{kind}'. Choose from: {string.Join(", ", _Kinds.Select(each => each.Name))}.");
        try
        {
            return start(Setup);
        }
        catch (Exception exception) when (exception is SocketException or IOException)
        {
            const string Advice = "If its port is taken, choose others with --port.";
            throw new PlainException($"The server '{kind}' cannot start: {exception.Message} {Advice}", exception);
        }
    }
}
