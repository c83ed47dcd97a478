using System.Diagnostics;
using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using Quill.Net;
using Quill.Web;
using TamberLib;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.Simulated;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using VantorDI;

namespace Quill.Tests;

/// <summary>What the backend must withstand: briefly in the tests, at length in the bench. Each trial throws if it does not.</summary>
public static class BackendTrials
{
    const string StartShip = "pawn_ship_destroyer_tarrick";

    /// <summary>A new player, whose commands go to the backend as the game's do.</summary>
    public static TestPlayer Play(this BackendCaller caller, DateTime now)
    {
        var player = new TestPlayer(id: new Guid(caller.LogIn().UserId!)) { Now = now };
        player.Settings.SharedConfig = BackendCaller.Versions;
        player.Settings.Join(caller.Server);
        ContainerHolder.Container.RegisterInstance<IRequestQueue>(caller);
        return player;
    }

    /// <param name="oneByOne">Whether every command is a batch, instead of every day.</param>
    /// <returns>How many commands the backend has replayed to the player's own hash.</returns>
    public static int PlayCareer(Career.Plan plan, int days, bool oneByOne = false)
    {
        var calendar = new Calendar { Now = () => plan.FirstDay };
        using var servers = new TestServers("--only", "web");
        servers.Restart(setup => setup with { Time = calendar });

        var caller = new BackendCaller(servers.Address);
        var player = caller.Play(plan.FirstDay);
        player.Settings.DontPackMultipleCommands = oneByOne;
        calendar.Now = () => player.Now;
        using var career = new Career(plan, player);
        while (career.Days < days)
            career.PlayDay();
        return Compare(caller, player);
    }

    /// <summary>Kills the real program at random moments of a stream of batches.</summary>
    /// <returns>The number of commands that it ends up with, and how often one had to be sent again.</returns>
    public static (int Commands, int Repeated) Kill(int times)
    {
        const int MaxLifeMs = 150;
        ServerAddress address;
        using (var finder = new TestServers("--only", "web"))
            address = finder.Address;
        string folder = Directory.CreateTempSubdirectory("zeph-").FullName;
        string[] words = ["--only", "web", "--port", $"{address.WebPort}", "--data", folder];
        string program =
            Path.Combine(AppContext.BaseDirectory, "../../Servers", new DirectoryInfo(AppContext.BaseDirectory).Name, "Zeph.Servers");
        var start = new ProcessStartInfo(Path.GetFullPath(program), words) { RedirectStandardOutput = true };

        var random = new Random(4);
        var server = Process.Start(start)!;
        using var answered = new ManualResetEventSlim();
        using var failed = new CancellationTokenSource();
        var killer = new Thread(() =>
        {
            for (int kill = 0; kill < times && WaitHandle.WaitAny([failed.Token.WaitHandle, answered.WaitHandle]) > 0; kill++)
            {
                Thread.Sleep(random.Next(MaxLifeMs));
                End(server);
                answered.Reset();
                server = Process.Start(start)!;
            }
        });
        killer.Start();
        try
        {
            var caller = new BackendCaller(address);
            caller.OnComplete += (_, _) => answered.Set();
            using var player = caller.Play(DateTime.UtcNow);
            int repeatedAtStart = caller.RepeatedRequests;
            SharedLogicCommand.StartShipModule.AddStartShip(StartShip);
            var dice = new SeededRandom(1);
            while (killer.IsAlive)
            {
                player.Now = DateTime.UtcNow;
                ImaginedBattle.Fight(player, won: true, skill: 1, ref dice);
                SharedLogicCommand.CommandProcessor.RunSyncStep();
            }

            return (Compare(caller, player), caller.RepeatedRequests - repeatedAtStart);
        }
        finally
        {
            failed.Cancel();
            killer.Join();
            End(server);
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Random and mutated requests, oversized ones and silent connections, while an honest player plays on.</summary>
    /// <param name="halfway">Runs when the server is warm, for measuring its memory.</param>
    /// <returns>How often each outcome was seen.</returns>
    public static SortedDictionary<string, int> Fuzz(int requests, Action? halfway = null, Action? atTheEnd = null)
    {
        using var servers = new TestServers("--only", "web");
        return Fuzz(servers, requests, halfway, atTheEnd);
    }

    /// <inheritdoc cref="Fuzz(int, Action?, Action?)"/>
    public static SortedDictionary<string, int> Fuzz(TestServers servers, int requests, Action? halfway = null, Action? atTheEnd = null)
    {
        const int Attackers = 20, SilentConnections = 50, RequestsPerBattle = 500;
        var honest = new BackendCaller(servers.Address);
        using var player = honest.Play(DateTime.UtcNow);
        SharedLogicCommand.StartShipModule.AddStartShip(StartShip);
        var dice = new SeededRandom(2);
        ImaginedBattle.Fight(player, won: true, skill: 1, ref dice);
        var batch = SharedLogicCommand.CommandProcessor.RAMBuffer.SafeClone();

        var attackers = Enumerable.Range(0, Attackers).Select(_ => new BackendCaller(servers.Address)).ToList();
        attackers.ForEach(attacker => attacker.LogIn());
        var roads = Enumerable.Range(1, Attackers).Select(Road).ToList();
        var silent =
            Enumerable.Range(0, SilentConnections).Select(_ => new TcpClient(servers.Address.Host, servers.Address.WebPort)).ToList();
        var random = new Random(3);
        SortedDictionary<string, int> outcomes = [];
        for (int i = 0; i < requests; i++)
        {
            var (attacker, road) = (attackers[i % Attackers], roads[i % Attackers]);
            string outcome = Attack(attacker, road, batch, honest.PlayerId, random, oversized: i % RequestsPerBattle == 1);
            outcomes[outcome] = outcomes.GetValueOrDefault(outcome) + 1;
            if (i % RequestsPerBattle == 0)
            {
                player.Now = DateTime.UtcNow;
                ImaginedBattle.Fight(player, won: true, skill: 1, ref dice);
                SharedLogicCommand.CommandProcessor.RunSyncStep();
            }

            if (i == requests / 2)
                halfway?.Invoke();
        }

        atTheEnd?.Invoke();
        silent.ForEach(connection => connection.Dispose());
        roads.ForEach(road => road.Dispose());
        Compare(honest, player);
        string[] faults = [nameof(ResponseCode.SERVER_EXCEPTION), nameof(HttpStatusCode.InternalServerError)];
        return faults.Any(outcomes.ContainsKey) ? throw new InvalidOperationException(string.Join(", ", outcomes)) : outcomes;
    }

    /// <summary>
    /// Gives each attacker their own address, or the limit for one address would keep most of their nonsense from the backend. Only Linux
    /// has more than one such address without set-up.
    /// </summary>
    static HttpClient Road(int number) => new(new SocketsHttpHandler
    {
        UseProxy = false,
        ConnectCallback = async (target, ending) =>
        {
            var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            if (OperatingSystem.IsLinux())
                socket.Bind(new IPEndPoint(new IPAddress([127, 0, 1, (byte)number]), port: 0));
            await socket.ConnectAsync(target.DnsEndPoint, ending);
            return new NetworkStream(socket, ownsSocket: true);
        },
    });

    static string Attack(BackendCaller attacker, HttpClient road, CommandBatch batch, Guid victim, Random random, bool oversized)
    {
        var header = attacker.Stamped(random.Next(5) switch
        {
            0 => new Request { UsePromo = new UsePromo { Promo = "GUESS" } },
            1 => new Request { GetServerMessagesInbox = new GetServerMessagesInbox() },
            2 =>
                new Request { PlayerProfile =
                    new TypedApiCall { Type = ProfileCalls.Get, Data = Serializer.Serialize(victim.ToByteArray()) } },
            3 => new Request
            {
                PlayerProfile =
                    new TypedApiCall { Type = ProfileCalls.Put, Data = Serializer.Serialize(new[] { new ProfileDTO { IsBot = true } }) },
            },
            _ => new Request { ProcessCommandsBatchRequest = new ProcessCommandsBatchRequest { CommandCount = batch.commandsList.Count } },
        });
        var envelope = new DataCollection { Request = Serializer.Serialize(header), Data = Serializer.Serialize(batch) };
        int layer = random.Next(6);
        Mutate(layer switch { < 2 => envelope.Request, < 4 => envelope.Data, _ => [] }, random);
        byte[] plain = Serializer.Serialize(envelope);
        if (layer >= 4)
            random.NextBytes(plain.AsSpan(layer == 4 ? random.Next(plain.Length) : 0));

        string[] elsewhere = ["log/WriteLog.ashx", "routing", "api/retrieve?user_id=%00&limit=-1", "api/../backend.sqlite"];
        var address = random.Next(20) == 0 ? new Uri(attacker.Address, "/" + elsewhere[random.Next(elsewhere.Length)]) : attacker.Address;
        byte[] body = oversized ? new byte[WebServer.MaxBodyBytes + 1] : BackendCaller.Coder.AddSignature(plain);
        using var request = new HttpRequestMessage(HttpMethod.Post, address) { Content = new ByteArrayContent(body) };
        request.Headers.ExpectContinue = oversized;
        try
        {
            using var answer = road.SendAsync(request).Result;
            return answer.IsSuccessStatusCode && address == attacker.Address
                ? BackendCaller.Open(answer.Content.ReadAsByteArrayAsync().Result).Header.ResponseCode.ToString()
                : answer.StatusCode.ToString();
        }
        catch (AggregateException) when (oversized)
        {
            return nameof(HttpStatusCode.RequestEntityTooLarge);
        }
    }

    static void Mutate(byte[] bytes, Random random)
    {
        // Nil, and the marks that announce the longest texts, lists and maps.
        byte[] telling = [0xC0, 0xC6, 0xDB, 0xDD, 0xDF, 0xD3];
        for (int changes = random.Next(1, 4); changes > 0 && bytes.Length > 0; changes--)
            bytes[random.Next(bytes.Length)] = random.Next(2) == 0 ? telling[random.Next(telling.Length)] : (byte)random.Next();
    }

    static int Compare(BackendCaller caller, TestPlayer player)
    {
        while (!SharedLogicCommand.CommandProcessor.IsEverythingKept)
            SharedLogicCommand.CommandProcessor.RunSyncStep();
        var theirs = new SharedLogicCore(caller.LogIn(), player.Defs);
        return (theirs.CommandSerialNumber, theirs.GetStateControlHash())
            == (player.Logic.CommandSerialNumber, player.Logic.GetStateControlHash())
            ? theirs.CommandSerialNumber
            : throw new InvalidOperationException(
                $"The backend has {theirs.CommandSerialNumber} commands of {player.Logic.CommandSerialNumber}.");
    }

    static void End(Process server)
    {
        server.Kill();
        server.WaitForExit();
    }
}
