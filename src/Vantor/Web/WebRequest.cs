using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading.Tasks;

namespace Vantor.Web;

public enum WebOutcome { Responded, Unreachable, TimedOut, Aborted }

/// <summary>How a request ended. An error status is a response too.</summary>
/// <param name="Problem">In plain words; null when all went well.</param>
public sealed record WebResponse(WebOutcome Outcome, int Status, byte[] Body, string? Problem)
{
    public bool IsSuccess => Problem is null;
}

/// <summary>
/// A request to an <c>http:</c>, <c>https:</c> or <c>file:</c> address. The operation never fails: its response says what happened.
/// </summary>
public sealed class WebRequest : Operation<WebResponse>
{
    /// <summary>Many times the largest legitimate response. A longer one would only fill the memory.</summary>
    const int MaxBytes = 64 << 20;

    static readonly TimeSpan _DefaultLimit = TimeSpan.FromSeconds(30);

    /// <summary>The client uses no proxy: battles need a direct line to the same servers anyway.</summary>
    static readonly Lazy<HttpClient> _Client = new(() =>
        new HttpClient(new SocketsHttpHandler { UseProxy = false, ConnectCallback = ConnectAsync }) { Timeout = Timeout.InfiniteTimeSpan });

    readonly CancellationTokenSource _Cancellation = new();
    readonly IDisposable _Limit;
    readonly int _MaxBytes;
    volatile WebResponse? _Response;
    volatile int _ReceivedBytes;

    WebRequest(string address, HttpContent? body, TimeSpan? limit, int maxBytes = MaxBytes)
    {
        _MaxBytes = maxBytes;
        var app = App.Current;
        // After a long frame the limit may be over before the frame has noticed a response that came in time.
        _Limit = app.Clock.CreateTimer(
            _ => End(_Response ?? NoResponse(WebOutcome.TimedOut, "No response came in time.")), null, limit ?? _DefaultLimit,
            Timeout.InfiniteTimeSpan);
        Task.Run(async () =>
        {
            var response = await SendAsync(address, body);
            _Response = response;
            app.Workers.Post(() => End(response));
        });
    }

    /// <summary>The response is here, though the frame may not have noticed yet.</summary>
    public bool HasResponse => _Response is not null;

    /// <summary>How much of the body has come so far.</summary>
    public int ReceivedBytes => _ReceivedBytes;

    /// <param name="maxBytes">A longer response is aborted.</param>
    public static WebRequest Get(string address, TimeSpan? limit = null, int maxBytes = MaxBytes) => new(address, null, limit, maxBytes);

    public static WebRequest Post(string address, byte[] body, string contentType, TimeSpan? limit = null) =>
        new(address, new ByteArrayContent(body) { Headers = { { "Content-Type", contentType } } }, limit);

    /// <summary>Aborts the request; does nothing once it has ended.</summary>
    public void Abort() => End(NoResponse(WebOutcome.Aborted, "The request was aborted."));

    static async ValueTask<Stream> ConnectAsync(SocketsHttpConnectionContext context, CancellationToken cancellation) => new NetworkStream(
        await HostAddresses.ConnectAsync(context.DnsEndPoint.Host, context.DnsEndPoint.Port, cancellation), ownsSocket: true);

    static WebResponse NoResponse(WebOutcome outcome, string problem) => new(outcome, 0, [], problem);

    void End(WebResponse response)
    {
        _Limit.Dispose();
        _Cancellation.Cancel();
        Complete(response);
    }

    async Task<WebResponse> SendAsync(string address, HttpContent? body)
    {
        try
        {
            var uri = new Uri(address);
            if (uri.IsFile && !File.Exists(uri.LocalPath))
                return new WebResponse(WebOutcome.Responded, (int)HttpStatusCode.NotFound, [], "There is no such file.");
            if (uri.IsFile)
            {
                await using var file = File.OpenRead(uri.LocalPath);
                return new WebResponse(WebOutcome.Responded, (int)HttpStatusCode.OK, await Receive(file), null);
            }

            using var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, uri) { Content = body };
            using var response = await _Client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, _Cancellation.Token);
            byte[] bytes = await Receive(await response.Content.ReadAsStreamAsync());
            string? problem = response.IsSuccessStatusCode
                ? null
                : $"The server answered {(int)response.StatusCode} {response.ReasonPhrase}.";
            return new WebResponse(WebOutcome.Responded, (int)response.StatusCode, bytes, problem);
        }
        catch (Exception exception)
        {
            return NoResponse(WebOutcome.Unreachable, exception.Message);
        }
    }

    async Task<byte[]> Receive(Stream source)
    {
        using var received = new MemoryStream();
        byte[] buffer = new byte[64 * 1024];
        while (await source.ReadAsync(buffer, _Cancellation.Token) is > 0 and var count)
        {
            if (received.Length + count > _MaxBytes)
                throw new InvalidDataException("The response is too long.");
            received.Write(buffer, 0, count);
            _ReceivedBytes = (int)received.Length;
        }

        return received.ToArray();
    }
}
