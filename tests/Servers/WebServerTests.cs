using System.Net;
using System.Net.Http;
using System.Net.Sockets;

namespace Quill.Tests;

public sealed class WebServerTests
{
    [Fact]
    public void One_address_can_take_neither_all_answers_nor_all_connections()
    {
        using var servers = new TestServers("--only", "web");
        using var client = new HttpClient();
        var page = new Uri(servers.Address.Web, "routing");
        var statuses = Enumerable.Range(0, 4000).AsParallel().Select(_ => client.GetAsync(page).Result.StatusCode);
        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.TooManyRequests], statuses.Distinct().Order());

        var silent = Enumerable.Range(0, 300).Select(_ => new TcpClient(servers.Address.Host, servers.Address.WebPort)).ToList();
        Assert.True(SpinWait.SpinUntil(() => silent.Exists(IsClosed), TimeSpan.FromSeconds(5)));
        Assert.False(IsClosed(silent[0]));
        silent.ForEach(connection => connection.Dispose());

        static bool IsClosed(TcpClient connection) => connection.Client.Poll(0, SelectMode.SelectRead);
    }
}
