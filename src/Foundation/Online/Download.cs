using System.Diagnostics;
using System.Net.Http;
using System.Threading.Tasks;

namespace Zeph.Online;

/// <summary>One request to a web server, which runs on other threads and is looked at once a frame.</summary>
public sealed class Download : IDisposable
{
    const float Megabyte = 1024 * 1024;

    static readonly HttpClient _Http = new() { Timeout = Timeout.InfiniteTimeSpan };

    readonly CancellationTokenSource _Stop = new();
    readonly Stopwatch _Watch = Stopwatch.StartNew();
    readonly Task<byte[]> _Reading;
    volatile int _DownloadedBytes;

    /// <param name="mostBytes">An answer that goes on beyond this is broken off.</param>
    public Download(Uri address, int mostBytes)
    {
        var stop = _Stop.Token;
        _Reading = Task.Run(() => Read(address, mostBytes, stop));
    }

    public int DownloadedBytes => _DownloadedBytes;
    public double Seconds => _Watch.Elapsed.TotalSeconds;
    public double MegabytesPerSecond => DownloadedBytes / Megabyte / Seconds;
    public bool IsDone => _Reading.IsCompleted;

    /// <summary>Once it is done: what has arrived, if all has.</summary>
    public byte[]? Bytes => _Reading.IsCompletedSuccessfully ? _Reading.Result : null;

    /// <summary>Once it is done without bytes: why.</summary>
    public string Failure => _Reading.Exception?.InnerException switch
    {
        HttpRequestException { StatusCode: not null } refusal => "HttpError " + refusal.Message,
        var other => "NetworkError " + other?.Message,
    };

    public void Dispose() => _Stop.Cancel();

    async Task<byte[]> Read(Uri address, int mostBytes, CancellationToken stop)
    {
        using var response = await _Http.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, stop);
        await using var body = await response.EnsureSuccessStatusCode().Content.ReadAsStreamAsync(stop);
        byte[] bytes = new byte[mostBytes + 1];
        while (await body.ReadAsync(bytes.AsMemory(_DownloadedBytes), stop) is > 0 and var count)
        {
            _DownloadedBytes += count;
            if (_DownloadedBytes > mostBytes)
                throw new InvalidDataException("The answer is too long.");
        }
        return bytes[.._DownloadedBytes];
    }
}
