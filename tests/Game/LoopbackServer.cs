using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Zeph.Tests;

/// <summary>A web server on this machine that gives each path the answer that the test has set, and remembers the requests.</summary>
sealed class LoopbackServer : IDisposable
{
    readonly TcpListener _Listener = new(IPAddress.Loopback, 0);
    readonly ConcurrentQueue<string> _Asked = [];

    public LoopbackServer()
    {
        _Listener.Start();
        new Thread(Serve) { IsBackground = true }.Start();
    }

    public string Address => $"http://{_Listener.LocalEndpoint}";

    /// <summary>The body for each path, such as "/status". Any other gets a 404.</summary>
    public ConcurrentDictionary<string, string> Answers { get; } = [];

    /// <summary>The queries of all requests for a path, oldest first.</summary>
    public List<string> Asked(string path) =>
        [.. _Asked.Where(target => target.StartsWith(path + "?")).Select(target => target[(path.Length + 1)..])];

    public void Dispose() => _Listener.Dispose();

    void Serve()
    {
        try
        {
            while (true)
                Answer(_Listener.AcceptTcpClient());
        }
        catch (Exception exception) when (exception is SocketException or InvalidOperationException)
        {
            // The test is over.
        }
    }

    void Answer(TcpClient client)
    {
        try
        {
            using var stream = client.GetStream();
            Answer(stream);
        }
        catch (Exception exception) when (exception is IOException or InvalidOperationException)
        {
            // The game did not wait for the answer, and may ask again.
        }
    }

    void Answer(NetworkStream stream)
    {
        var reader = new StreamReader(stream);
        if (reader.ReadLine()?.Split(' ') is not [_, var target, _])
            return;

        while (reader.ReadLine() is { Length: > 0 }) { }
        string status = Answers.TryGetValue(target.Split('?')[0], out string? body) ? "200 OK" : "404 Not Found";
        _Asked.Enqueue(target);
        stream.Write(Encoding.UTF8.GetBytes($"HTTP/1.1 {status}\r\nConnection: close\r\n\r\n{body}"));
    }
}
