using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;
using System.Threading.Tasks;

namespace TamberLib.Online.Backend;

/// <summary>
/// Finds the nearest of several hosts, by the time that a connection to each one takes. Not needed for a set of servers with only one host.
/// </summary>
[UnusedByGame]
public sealed class PingServers(IReadOnlyList<PhotonServerDescription> servers, int probedPort = 80)
{
    /// <summary>In milliseconds, as all times here.</summary>
    public const int Unmeasured = 1000, Silent = 5000, Unknown = int.MaxValue;

    const int Probes = 3, PauseBetweenProbes = 50;

    readonly ConcurrentDictionary<PhotonServerDescription, int> _PingTime = [];
    Task? _Measurement;

    public bool IsResultsReady => _Measurement is { IsCompleted: true };

    /// <summary>The first one until all have been measured. If several are equally fast, the earliest.</summary>
    public PhotonServerDescription? GetFastestServer => IsResultsReady ? servers.MinBy(GetServerResponseTime) : servers.FirstOrDefault();

    public int GetServerResponseTime(PhotonServerDescription server) => _PingTime.GetValueOrDefault(server, Unmeasured);

    public void TryPing()
    {
        if (_Measurement is null || IsResultsReady)
            _Measurement = Task.WhenAll(servers.Select(server => Task.Run(async () => _PingTime[server] = await Measure(server.Uri))));
    }

    async Task<int> Measure(string host)
    {
        using var patience = new CancellationTokenSource(Silent);
        List<long> times = [];
        while (times.Count < Probes && !patience.IsCancellationRequested)
        {
            try
            {
                using var client = new TcpClient();
                var watch = Stopwatch.StartNew();
                await client.ConnectAsync(host, probedPort, patience.Token);
                times.Add(watch.ElapsedMilliseconds);
            }
            catch (SocketException exception) when (exception.SocketErrorCode is SocketError.HostNotFound or SocketError.NoData)
            {
                return Unknown;
            }
            catch (Exception exception) when (exception is SocketException or OperationCanceledException)
            {
                // A failed probe does not count; the next one may succeed.
            }

            await Task.Delay(PauseBetweenProbes);
        }

        return times.Count < Probes ? Silent : (int)times.Average();
    }
}
