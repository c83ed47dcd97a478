using System.Net;
using System.Net.Sockets;
using System.Threading.Tasks;
using Quill.Tests;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using Zeph.Online.Backend;
using Zeph.Social.Announcements;

namespace Zeph.Tests.Online;

public sealed class RequestQueueTests : IDisposable
{
    readonly TestServers _Servers = new("--only", "web");

    public void Dispose() => _Servers.Dispose();

    [Theory]
    [InlineData(null, "wrong response code: 404")]
    [InlineData("<html>", "broken data")]
    public void A_request_without_a_readable_answer_holds_up_its_lane_and_is_reported_from_the_third_attempt(string? body, string logged)
    {
        using var impostor = new LoopbackServer();
        if (body is not null)
            impostor.Answers["/api/First"] = body;
        using var game = BootedGame.Joining(_Servers.Address).CloseWindows();
        var queue = game.Get<RequestQueue>();
        var settings = game.Get<BackendConnectionSettings>();

        // The port asks for letters every second, and one of these requests could be the first in the lane.
        game.Get<LetterService>().Unload();
        bool isLaneFree = false;
        queue.SendRequest("SyncTime", new Request { SyncTime = new SyncTime() }, (_, _) => isLaneFree = true);
        game.WaitFor(() => isLaneFree);
        game.WaitFor(() => game.Get<TamberLib.State.Commands.CommandProcessor>().IsEverythingKept);
        string backend = settings.BackendUrl;
        settings.BackendUrl = impostor.Address;
        List<string> done = [];
        queue.OnComplete += (_, _) => throw new InvalidOperationException("A listener's fault");

        foreach (string method in new[] { "First", "Second" })
            queue.SendRequest(method, new Request { SyncTime = new SyncTime() }, (_, _) => done.Add(method));
        game.WaitFor(() => game.Get<BackendEventProcessor>().ConnectionProblemWindowOpened);
        Assert.Equal(3, queue.CurrentRequestFailureCount);
        settings.BackendUrl = backend;
        game.WaitFor(() => done.Count == 2);

        Assert.Equal(["First", "Second"], done);
        Assert.False(game.Get<BackendEventProcessor>().ConnectionProblemWindowOpened);
        Assert.Equal(3, game.Log.Errors.Count(error => error.Contains(logged)));
    }

    [Fact]
    public void A_worker_can_wait_for_the_backend_and_the_host_that_answers_is_the_fastest()
    {
        using var game = BootedGame.Joining(_Servers.Address);
        var reachability = game.Get<IInternetReachability>();
        var waiting = Task.Run(() => reachability.WaitInternet(60_000));
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        PhotonServerDescription[] hosts = [new("deaf", "127.0.0.2", 0), new("near", "127.0.0.1", 0)];
        var ping = new PingServers(hosts, ((IPEndPoint)listener.LocalEndpoint).Port);

        ping.TryPing();
        game.WaitFor(() => waiting.IsCompleted && ping.IsResultsReady);

        Assert.True(reachability.HasInternet);
        Assert.Equal(("near", PingServers.Silent), (ping.GetFastestServer!.Name, ping.GetServerResponseTime(hosts[0])));
    }
}
