using System.Net;
using System.Net.Http;
using System.Threading.Tasks;

namespace Vantor.Web;

public enum WebOutcome { Answered, Unreachable, TimedOut, Aborted }

/// <summary>How a request ended. An error status counts as an answer too.</summary>
/// <param name="Problem">In plain words; null when all went well.</param>
public sealed record WebAnswer(WebOutcome Outcome, int Status, byte[] Body, string? Problem)
{
    public bool IsSuccess => Problem is null;
}

/// <summary>
/// A request to an <c>http:</c>, <c>https:</c> or <c>file:</c> address. The operation never fails: its answer says what happened.
/// </summary>
public sealed class WebRequest : Operation<WebAnswer>
{
    /// <summary>Many times the largest legitimate answer. A longer one would only fill the memory.</summary>
    const int MostBytes = 64 << 20;

    static readonly TimeSpan _DefaultLimit = TimeSpan.FromSeconds(30);

    /// <summary>It uses no proxy: battles need a direct line to the same servers anyway.</summary>
    static readonly Lazy<HttpClient> _Client =
        new(() => new HttpClient(new SocketsHttpHandler { UseProxy = false }) { Timeout = Timeout.InfiniteTimeSpan });

    readonly CancellationTokenSource _Cancellation = new();
    readonly IDisposable _Limit;
    readonly int _MostBytes;
    volatile WebAnswer? _Answer;
    volatile int _ReceivedBytes;

    WebRequest(string address, HttpContent? body, TimeSpan? limit, int mostBytes = MostBytes)
    {
        _MostBytes = mostBytes;
        var app = App.Current;
        // After a long frame the limit may be over before the frame has heard of an answer that came in time.
        _Limit = app.Clock.CreateTimer(
            _ => End(_Answer ?? Without(WebOutcome.TimedOut, "No answer came in time.")), null, limit ?? _DefaultLimit,
            Timeout.InfiniteTimeSpan);
        Task.Run(async () =>
        {
            var answer = _Answer = await Ask(address, body);
            app.Workers.Post(() => End(answer));
        });
    }

    /// <summary>The answer is here, though the frame may not have heard of it yet.</summary>
    public bool HasAnswer => _Answer is not null;

    /// <summary>How much of the answer's body has come so far.</summary>
    public int ReceivedBytes => _ReceivedBytes;

    /// <param name="mostBytes">A longer answer is aborted.</param>
    public static WebRequest Get(string address, TimeSpan? limit = null, int mostBytes = MostBytes) => new(address, null, limit, mostBytes);

    public static WebRequest Post(string address, byte[] body, string contentType, TimeSpan? limit = null) =>
        new(address, new ByteArrayContent(body) { Headers = { { "Content-Type", contentType } } }, limit);

    /// <summary>Aborts the request; does nothing once it has ended.</summary>
    public void Abort() => End(Without(WebOutcome.Aborted, "The request was aborted."));

    static WebAnswer Without(WebOutcome outcome, string problem) => new(outcome, 0, [], problem);

    void End(WebAnswer answer)
    {
        _Limit.Dispose();
        _Cancellation.Cancel();
        Complete(answer);
    }

    async Task<WebAnswer> Ask(string address, HttpContent? body)
    {
        try
        {
            var uri = new Uri(address);
            if (uri.IsFile && !File.Exists(uri.LocalPath))
                return new WebAnswer(WebOutcome.Answered, (int)HttpStatusCode.NotFound, [], "There is no such file.");
            if (uri.IsFile)
            {
                await using var file = File.OpenRead(uri.LocalPath);
                return new WebAnswer(WebOutcome.Answered, (int)HttpStatusCode.OK, await Receive(file), null);
            }

            using var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, uri) { Content = body };
            using var response = await _Client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, _Cancellation.Token);
            byte[] bytes = await Receive(await response.Content.ReadAsStreamAsync());
            string? problem = response.IsSuccessStatusCode
                ? null
                : $"The server answered {(int)response.StatusCode} {response.ReasonPhrase}.";
            return new WebAnswer(WebOutcome.Answered, (int)response.StatusCode, bytes, problem);
        }
        catch (Exception exception)
        {
            return Without(WebOutcome.Unreachable, exception.Message);
        }
    }

    async Task<byte[]> Receive(Stream source)
    {
        using var received = new MemoryStream();
        byte[] buffer = new byte[64 * 1024];
        while (await source.ReadAsync(buffer, _Cancellation.Token) is > 0 and var count)
        {
            if (received.Length + count > _MostBytes)
                throw new InvalidDataException("The answer is too long.");
            received.Write(buffer, 0, count);
            _ReceivedBytes = (int)received.Length;
        }

        return received.ToArray();
    }
}
