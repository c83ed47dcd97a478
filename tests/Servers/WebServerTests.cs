using System.Net.Sockets;
using System.Text;
using Quill.Net;

namespace Quill.Tests;

public sealed class WebServerTests
{
    [Fact]
    public void One_address_can_take_neither_all_answers_nor_all_connections()
    {
        using var servers = new TestServers("--only", "web");
        Assert.Equal(["HTTP/1.1 200 OK", "HTTP/1.1 429 Too Many Requests"], Statuses(servers.Address, requests: 4000).Distinct());

        var silent = Enumerable.Range(0, 300).Select(_ => new TcpClient(servers.Address.Host, servers.Address.WebPort)).ToList();
        Assert.True(SpinWait.SpinUntil(() => silent.Exists(IsClosed), TimeSpan.FromSeconds(60)));
        Assert.False(IsClosed(silent[0]));
        silent.ForEach(connection => connection.Dispose());

        static bool IsClosed(TcpClient connection) => connection.Client.Poll(0, SelectMode.SelectRead);
    }

    /// <summary>Asks so many times in one breath, since an allowance grows while somebody waits for answers.</summary>
    static IEnumerable<string> Statuses(ServerAddress server, int requests)
    {
        using var connection = new TcpClient(server.Host, server.WebPort);
        string request = $"GET /routing HTTP/1.1\r\nHost: {server.Host}\r\n";
        string all = string.Concat(Enumerable.Repeat(request + "\r\n", requests - 1)) + request + "Connection: close\r\n\r\n";
        var asking = connection.GetStream().WriteAsync(Encoding.ASCII.GetBytes(all)).AsTask();
        using var answers = new StreamReader(connection.GetStream());
        while (answers.ReadLine() is { } line)
        {
            if (line.StartsWith("HTTP/", StringComparison.Ordinal))
                yield return line;
        }
        asking.Wait();
    }
}
