using Quill.Backend;
using Quill.Hosting;
using Quill.Net;
using Quill.Rooms;
using Quill.Transport;
using VantorDI;

namespace Quill.Tests;

/// <summary>Real servers on loopback, with their own folder and on ports that nobody else uses.</summary>
public sealed class TestServers : IDisposable
{
    /// <summary>Below the ports that the system assigns automatically.</summary>
    const int MinPort = 10_000, MaxPort = 30_000, Tries = 10;

    readonly DataFolder _Data = DataFolder.Temporary();
    readonly string[] _Switches;
    int _Port;
    Func<ServerSetup, ServerSetup>? _Adapt;

    static TestServers() => RoomWire.SilenceMs = 15_000;

    /// <param name="switches">As for <c>./serve</c>, such as "--only", "chat".</param>
    public TestServers(params string[] switches)
    {
        _Switches = switches;
        StartElsewhere();
    }

    public ServerSet Set { get; private set; } = null!;
    public ServerAddress Address => Set.Setup.Address;
    public Tickets Tickets => Set.Setup.Tickets;

    /// <summary>Reads from the only room.</summary>
    public T InRoom<T>(Func<Container, T> question) =>
        Set.Get<RoomHost>().Ask(rooms => question(rooms.Single().Room.Container)).Result;

    /// <summary>Writes the backend's orders, as the servers' operator would.</summary>
    public void Order(string json) => SafeFile.WriteText(_Data.PathOf(OrdersFile.FileName), json);

    public void Stop() => Set.Dispose();

    /// <summary>Starts again after a stop, with the same folder and the same ports.</summary>
    public void Start() => Set = new ServerSet(new CommandLine([.. _Switches, "--port", $"{_Port}"]), _Data, _Adapt);

    /// <summary>Starts with the same folder, but at an address that nobody else uses.</summary>
    public void StartElsewhere()
    {
        for (int attempt = 1; ; attempt++)
        {
            _Port = Random.Shared.Next(MinPort, MaxPort);
            try
            {
                Start();
                return;
            }
            catch (PlainException taken) when (attempt < Tries && taken.InnerException is not null)
            {
            }
        }
    }

    /// <summary>Restarts with other content or another calendar.</summary>
    public void Restart(Func<ServerSetup, ServerSetup> adapt)
    {
        _Adapt = adapt;
        Stop();
        Start();
    }

    public void Dispose()
    {
        Stop();
        _Data.Dispose();
    }
}

/// <summary>A server's clock that a test sets.</summary>
public sealed class Calendar : TimeProvider
{
    public required Func<DateTime> Now { get; set; }

    public override DateTimeOffset GetUtcNow() => new(Now().Ticks, TimeSpan.Zero);
}
